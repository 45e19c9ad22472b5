/*
 * Runs the form that creates or edits a supplier. The form holds and checks the values, then send
 * turns them into a payload and saves it. If the server reports that the document is already in
 * use, the answer is kept together with that document: normal submitting is blocked, and a notice
 * offers to save anyway or, if the caller supports it, to open the other supplier. Other failures
 * go back to the form.
 */
import { type DuplicateDocument, maxNotesLength, type Supplier } from '@torvi/contracts';
import { Button, FormSheet, Notice, SwitchRow, toast, useStillOpen } from '@torvi/ui';
import { useState } from 'react';
import { AddressFields } from '#core/address/AddressFields.tsx';
import { ApiError, takeErrorMessage } from '#core/api/errors.ts';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useSaveSupplier } from '../api/suppliers.ts';
import { ContactFields } from './ContactFields.tsx';
import { IdentityFields } from './IdentityFields.tsx';
import {
  checkSupplier,
  type SupplierFormValues,
  supplierPayload,
  supplierToForm,
} from './supplierForm.ts';

interface SupplierFormSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Absent: the form creates a new supplier. */
  supplier?: Supplier | undefined;
  /**
   * Name that a new supplier starts with. It has no effect when a supplier is given, because that
   * supplier's own name is used.
   */
  initialName?: string | undefined;
  onSaved?: ((supplier: Supplier) => void) | undefined;
  /** Opens the existing supplier that has the same CPF or CNPJ. */
  onOpenExisting?: ((id: string) => void) | undefined;
}

/**
 * Serves for both a CEP that isn't found and a failed lookup, since the user has to type the
 * address in either case.
 */
const missingText = 'CEP não encontrado. Preencha o endereço.';

export function SupplierFormSheet({
  open,
  onOpenChange,
  supplier,
  initialName,
  onSaved,
  onOpenExisting,
}: SupplierFormSheetProps) {
  const form = useForm(() => supplierToForm(supplier, initialName), checkSupplier);
  const save = useSaveSupplier(supplier?.id);
  const isStillOpen = useStillOpen();
  // Other suppliers with the same document. Ignored as soon as the user changes the document.
  const [conflict, setConflict] = useState<{ document: string; others: Others } | null>(null);
  // Compared on each render instead of being reset. After a conflict on document A, typing B hides
  // the notice and allows submitting again, and going back to A restores the conflict without a
  // request.
  const others = conflict?.document === form.values.document ? conflict.others : undefined;

  // allowDuplicate is either true or absent. When it is absent, spreading undefined adds no key to
  // the payload.
  function send(values: SupplierFormValues, allowDuplicate?: true) {
    // An edit asks the form for its changes, expressed as a payload, while a new supplier sends
    // the complete payload.
    const sent = supplier ? form.changes(supplierPayload) : supplierPayload(values);
    save.mutate(
      { ...sent, ...(allowDuplicate && { allowDuplicate }) },
      {
        onSuccess(saved) {
          toast.success(supplier ? 'Fornecedor atualizado' : `"${saved.name}" cadastrado`);
          // The caller gets the record returned by the server, including its id, before the sheet
          // is told to close.
          onSaved?.(saved);
          onOpenChange(false);
        },
        onError(failure) {
          const found = othersIn(failure);
          // Once the sheet is closed there is no place for the notice, so even a duplicate goes to
          // form.refuse.
          if (found && isStillOpen()) {
            takeErrorMessage(failure);
            // Stores the document that was sent, not the one now in the field. If the user typed
            // on during the request, the two differ and the conflict stays hidden.
            setConflict({ document: values.document, others: found });
          } else form.refuse(failure);
        },
      },
    );
  }

  // Both ways of saving pass through form.submit, so saving a duplicate anyway doesn't skip the
  // checks of the other fields.
  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      size="lg"
      modalLocked
      title={supplier ? 'Editar fornecedor' : 'Novo fornecedor'}
      description={
        !supplier && 'Só o nome é obrigatório. O resto ajuda a encontrar e a falar com ele.'
      }
      cancelLabel="Cancelar"
      submitLabel={supplier ? 'Salvar alterações' : 'Cadastrar fornecedor'}
      canSubmit={!others}
      isSending={save.isPending}
      onSubmit={form.submit((values) => send(values))}
    >
      <IdentityFields form={form} isNew={!supplier}>
        {others && (
          <DuplicateNotice
            others={others}
            onOpen={onOpenExisting}
            onSaveAnyway={form.submit((values) => send(values, true))}
          />
        )}
      </IdentityFields>
      <ContactFields form={form} />
      <AddressFields
        form={form}
        hints={{ missing: missingText, failed: missingText }}
        streetLabel="Rua"
      />
      <TextField
        form={form}
        name="notes"
        label="Observações"
        hint="Prazo de entrega, pedido mínimo, condições..."
        rows={3}
        maxLength={maxNotesLength}
      />
      {supplier && (
        <SwitchRow
          title="Fornecedor ativo"
          description="Inativo não aparece na escolha de fornecedor das compras."
          checked={form.values.isActive}
          onCheckedChange={(isActive) => form.set({ isActive })}
        />
      )}
    </FormSheet>
  );
}

type Others = DuplicateDocument['duplicates'];

function othersIn(failure: Error): Others | undefined {
  // The code alone isn't enough, as other conflicts may share it, so the reason is compared too.
  // Missing details become an empty object, which gives no reason and therefore undefined.
  if (!(failure instanceof ApiError) || failure.code !== 'CONFLICT') return undefined;
  const { reason, duplicates } = (failure.details ?? {}) as Partial<DuplicateDocument>;
  return reason === 'DUPLICATE_DOCUMENT' ? duplicates : undefined;
}

interface DuplicateNoticeProps {
  others: Others;
  onOpen: ((id: string) => void) | undefined;
  onSaveAnyway: () => void;
}

function DuplicateNotice({ others, onOpen, onSaveAnyway }: DuplicateNoticeProps) {
  // The title names all duplicates, but the button opens just the first. For A and B, the title
  // ends in "A, B." and the button says "Ver A".
  const [first] = others;
  return (
    <Notice
      tone="warning"
      role="alert"
      title={`Já existe um fornecedor com este CNPJ/CPF: ${others.map(({ name }) => name).join(', ')}.`}
      action={
        <div className="flex flex-wrap gap-2">
          {onOpen && first && (
            <Button
              variant="outline"
              size="sm"
              className="max-w-full"
              onClick={() => onOpen(first.id)}
            >
              <span className="cut">{`Ver ${first.name}`}</span>
            </Button>
          )}
          <Button variant="dark" size="sm" onClick={onSaveAnyway}>
            Salvar mesmo assim
          </Button>
        </div>
      }
    >
      Pode ser uma filial ou o mesmo fornecedor cadastrado duas vezes.
    </Notice>
  );
}
