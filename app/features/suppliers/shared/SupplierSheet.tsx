/*
 * Lets the user search for a supplier and pick one, pick none, or add a new one without leaving
 * the form. The typed text is debounced into a name, which drives the list query, the check for an
 * existing supplier and the quick creation. Each path ends in `onPick`: a row, the entry for no
 * supplier, a supplier created by name only, or one saved in the full form. Closing the sheet
 * afterwards is up to the parent.
 */
import { joined, type Supplier } from '@torvi/contracts';
import {
  Button,
  ListGroup,
  ListItem,
  ListSkeleton,
  lateSheet,
  SearchInput,
  Sheet,
  toast,
  useDebouncedValue,
} from '@torvi/ui';
import { useState } from 'react';
import { ReadList } from '#core/page/ReadList.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Check from '~icons/ph/check-bold';
import Plus from '~icons/ph/plus-bold';
import UserPlus from '~icons/ph/user-plus';
import X from '~icons/ph/x';
import { useSaveSupplier, useSupplierList } from '../api/suppliers.ts';
import { cityText } from './supplierTexts.ts';

const SupplierFormSheet = lateSheet(
  async () => (await import('../form/SupplierFormSheet.tsx')).SupplierFormSheet,
);

/**
 * Callers can rely on the id and name only, even though a complete supplier is often passed.
 */
export type PickedSupplier = Pick<Supplier, 'id' | 'name'>;

interface SupplierSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /**
   * Set as the id of the content, so that the field that opens the sheet can refer to it with
   * `aria-controls`.
   */
  listId: string;
  /**
   * Id of the chosen supplier, or null for none. It marks the row with a check, adds the entry for
   * removing the choice and keeps an inactive supplier visible.
   */
  value: string | null;
  onPick: (supplier: PickedSupplier | null) => void;
}

/**
 * The search state belongs to SupplierChoice, so it lasts only as long as the sheet keeps its
 * content mounted.
 */
export function SupplierSheet({ open, onOpenChange, ...choice }: SupplierSheetProps) {
  return (
    <Sheet open={open} onOpenChange={onOpenChange} size="md" title="Fornecedor">
      <SupplierChoice {...choice} />
    </Sheet>
  );
}

function SupplierChoice({
  listId,
  value,
  onPick,
}: Omit<SupplierSheetProps, 'open' | 'onOpenChange'>) {
  const [typed, setTyped] = useState('');
  const [isFormOpen, setFormOpen] = useState(false);
  // Trimmed after the delay, so that a space at the end doesn't cause another request.
  const name = useDebouncedValue(typed, 250).trim();
  const list = useSupplierList({ q: name });
  const create = useSaveSupplier();
  // Needed for both ways of adding a supplier. Picking an existing one works without it.
  const canCreate = usePermission('purchases.manage');

  // Inactive suppliers are left out, except for the one that is already chosen.
  const suppliers = (list.data?.items ?? []).filter(({ id, isActive }) => isActive || id === value);
  // Number of loaded suppliers that the filter has removed, or 0 while nothing is loaded.
  const hidden = (list.data?.items.length ?? 0) - suppliers.length;
  // The total has to shrink along with the items, or the list would seem to have more to show.
  // With 10 items loaded, 3 of them hidden and a total of 40, the result has 7 items and a total
  // of 37. Undefined data stays undefined, so that loading doesn't look like an empty list.
  const data = list.data && { ...list.data, items: suppliers, total: list.data.total - hidden };
  // Ignores case and outer spaces: "Casa Sul " counts as known when the user types "casa sul".
  // Creating it again is then disabled.
  const isKnown = suppliers.some((each) => each.name.trim().toLowerCase() === name.toLowerCase());
  // True until the results belong to the typed text. If the user has typed "Silva" while `name` is
  // still "Sil", `isKnown` says nothing about "Silva" yet. Creation also sends `name`, so without
  // this wait it could save "Sil" under a button that says "Silva".
  const isSearching = typed.trim() !== name || list.isFetching;

  const createNamed = () =>
    create.mutate(
      { name },
      {
        // The server's answer carries the id of the new supplier, so it can be picked at once like
        // a row of the list.
        onSuccess(supplier) {
          onPick(supplier);
          toast.success(`"${supplier.name}" cadastrado`, {
            description: 'Complete CNPJ e contato quando quiser, em Fornecedores.',
          });
        },
      },
    );

  return (
    // Fixed height, so that search field and buttons don't move when the results change.
    <div id={listId} className="flex h-[76dvh] flex-col gap-3">
      <SearchInput
        autoFocus
        aria-label="Buscar fornecedor"
        placeholder="Nome, CNPJ ou cidade"
        value={typed}
        onChange={setTyped}
      />
      <div className="min-h-0 grow overflow-y-auto">
        <ReadList
          list={{ ...list, data }}
          what="os fornecedores"
          flush
          skeleton={<ListSkeleton rows={4} />}
        >
          {() => (
            <>
              <ListGroup inset className="empty:hidden">
                {value && (
                  <ListItem
                    leading={<X />}
                    title="Sem fornecedor"
                    chevron={false}
                    onClick={() => onPick(null)}
                  />
                )}
                {suppliers.map((supplier) => (
                  <ListItem
                    key={supplier.id}
                    title={supplier.name}
                    subtitle={
                      joined(' · ', [supplier.documentFormatted, cityText(supplier)]) ||
                      'Sem CNPJ cadastrado'
                    }
                    chevron={false}
                    trailing={
                      supplier.id === value && (
                        <Check aria-label="Escolhido" className="size-4 text-primary-strong" />
                      )
                    }
                    onClick={() => onPick(supplier)}
                  />
                ))}
              </ListGroup>
              {suppliers.length === 0 && (
                <p className="px-4 py-3 text-center text-label text-ink-2 wrap-anywhere">
                  {name
                    ? `Nenhum fornecedor com "${name}".`
                    : 'Nenhum fornecedor cadastrado ainda.'}
                </p>
              )}
            </>
          )}
        </ReadList>
      </div>
      {canCreate && typed.trim() && (
        <ListGroup inset>
          <ListItem
            leading={<Plus />}
            title={`Cadastrar "${typed.trim()}"`}
            subtitle={
              <span className="whitespace-normal">
                {isKnown ? 'Já está cadastrado.' : 'Só com o nome. O resto você completa depois.'}
              </span>
            }
            chevron={false}
            disabled={isKnown || isSearching || create.isPending}
            onClick={createNamed}
          />
        </ListGroup>
      )}
      {canCreate && (
        <>
          <Button
            variant="ghost"
            size="sm"
            className="self-center"
            leftIcon={<UserPlus />}
            onClick={() => setFormOpen(true)}
          >
            Cadastro completo, com CNPJ e contato
          </Button>
          <SupplierFormSheet
            open={isFormOpen}
            onOpenChange={setFormOpen}
            initialName={name}
            onSaved={onPick}
          />
        </>
      )}
    </div>
  );
}
