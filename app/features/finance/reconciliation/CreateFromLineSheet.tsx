/*
 * Collects the details of a new entry for one bank statement line and sends them with the line's
 * id. The sign of the amount picks the form: money coming in needs an answer about its source
 * first, while money going out may name a supplier. The amount can't be edited and isn't part of
 * the request. Success closes the sheet; after a failure it stays open with the values typed.
 */
import { maxEntryTextLength, type StatementLine } from '@torvi/contracts';
import {
  Button,
  Field,
  FormSheet,
  InputField,
  Notice,
  OptionCards,
  SelectField,
  toast,
} from '@torvi/ui';
import { useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { SupplierPicker } from '#features/suppliers/shared/SupplierPicker.tsx';
import type { PickedSupplier } from '#features/suppliers/shared/SupplierSheet.tsx';
import { useFinanceCategories } from '../api/categories.ts';
import { useStatementMutations } from '../api/statements.ts';
import { CategoryOptions } from '../shared/CategoryOptions.tsx';
import { CompetenceSelect } from '../shared/CompetenceSelect.tsx';
import { useSupplierAccess } from '../shared/useSupplierAccess.ts';
import { lineSummary } from './suggestionTexts.ts';

interface CreateFromLineSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  line: StatementLine;
  /**
   * Called when the money just moved between accounts. The sheet creates nothing in that case and
   * leaves closing to the caller.
   */
  onTransfer: () => void;
}

type Source = 'earlier-sale' | 'other';

/**
 * The const assertion keeps the values as literals that fit Source; without it they would widen to
 * string.
 */
const sources = [
  {
    value: 'earlier-sale',
    label: 'Venda de antes do Torvi',
    description: 'O dinheiro do cartão só caiu agora. Entra no saldo, não no lucro.',
  },
  {
    value: 'other',
    label: 'Outra entrada',
    description: 'Rendimento, reembolso ou aporte, por exemplo.',
  },
] as const;

/** Creates an entry from a bank statement line that has no match, such as a bank fee. */
export function CreateFromLineSheet({
  open,
  onOpenChange,
  line,
  onTransfer,
}: CreateFromLineSheetProps) {
  const money = useMoney();
  const { create } = useStatementMutations();
  const { data: categories = [] } = useFinanceCategories();
  // Zero counts as incoming, so such a line also asks for the source.
  const isIncoming = line.amountCents >= 0;
  // The hook stands first on purpose: after `!isIncoming &&` it would be skipped for some lines,
  // which breaks React's rule of calling hooks in the same order.
  const picksSupplier = useSupplierAccess() && !isIncoming;
  // Read from the line on mount only, so showing another line needs a new mount. The text is cut
  // here because an input's maxLength limits typing, not a value set by code.
  const [description, setDescription] = useState(line.description.slice(0, maxEntryTextLength));
  const [categoryId, setCategoryId] = useState('');
  const [supplier, setSupplier] = useState<PickedSupplier | null>(null);
  // Empty means that the user chose no month, and null is sent. Otherwise the first day is added:
  // "2024-03" becomes "2024-03-01".
  const [month, setMonth] = useState('');
  // Null until the user answers, which blocks sending an incoming line. The answer itself isn't
  // sent; it takes effect through the category.
  const [source, setSource] = useState<Source | null>(null);

  function chooseSource(chosen: Source) {
    setSource(chosen);
    // Choosing earlier sales selects the category marked for them, or none if no category is
    // marked. Switching to the other source undoes just that: a category the user picked by hand
    // stays.
    const ofEarlierSales = categories.find(({ isForEarlierSales }) => isForEarlierSales)?.id ?? '';
    if (chosen === 'earlier-sale') setCategoryId(ofEarlierSales);
    else if (categoryId === ofEarlierSales) setCategoryId('');
  }

  // Blank fields are sent as null instead of empty strings. A description made of spaces counts as
  // blank too.
  const send = () =>
    create.mutate(
      {
        id: line.id,
        description: description.trim() || null,
        categoryId: categoryId || null,
        supplierId: supplier?.id ?? null,
        competenceDate: month ? `${month}-01` : null,
      },
      {
        onSuccess: () => {
          toast.success('Lançamento criado', {
            description: 'Pago na data e na conta do extrato.',
          });
          onOpenChange(false);
        },
      },
    );

  // The first seven characters of postedAt are its year and month, so a line of 2024-03-15 offers
  // "2024-03" as the usual month.
  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title={isIncoming ? 'Lançar receita' : 'Lançar despesa'}
      description={`${lineSummary(line, money)}, já pago nesta conta.`}
      cancelLabel="Cancelar"
      submitLabel="Lançar"
      canSubmit={!isIncoming || source !== null}
      isSending={create.isPending}
      onSubmit={send}
    >
      {isIncoming && (
        <>
          <Notice tone="warning" title="É Pix ou cartão de uma venda feita no Torvi?">
            Então não lance: a venda já está em Finanças. Feche e use "Escolher" para casar com a
            venda. Fiado ou pedido a receber? Registre o pagamento lá. Depois, concilie esta linha
            com ele.
          </Notice>
          <OptionCards
            aria-label="De onde veio este dinheiro?"
            columns={1}
            value={source}
            onChange={chooseSource}
            options={sources}
          />
        </>
      )}
      <p className="text-label">
        O dinheiro só mudou de conta?{' '}
        <Button variant="link" onClick={onTransfer}>
          Nova transferência
        </Button>
      </p>
      <InputField
        label="Descrição"
        value={description}
        onChange={({ target }) => setDescription(target.value)}
        maxLength={maxEntryTextLength}
        autoComplete="off"
      />
      <SelectField
        label="Categoria"
        hint={!isIncoming && 'Ex.: Taxas e tarifas para tarifa do banco.'}
        value={categoryId}
        onChange={({ target }) => setCategoryId(target.value)}
      >
        <option value="">Sem categoria</option>
        <CategoryOptions categories={categories} type={isIncoming ? 'income' : 'expense'} />
      </SelectField>
      {picksSupplier && (
        <Field label="Fornecedor">
          {(control) => (
            <SupplierPicker
              {...control}
              placeholder="Nenhum"
              value={supplier?.id}
              valueName={supplier?.name}
              onChange={setSupplier}
            />
          )}
        </Field>
      )}
      <Field label="Competência" hint="Mês do resultado (DRE).">
        {(control) => (
          <CompetenceSelect
            {...control}
            value={month}
            onChange={setMonth}
            usual={line.postedAt.slice(0, 7)}
            usualLabel="Mês do extrato"
          />
        )}
      </Field>
    </FormSheet>
  );
}
