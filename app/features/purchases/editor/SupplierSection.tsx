/*
 * Shows the supplier and invoice data of a purchase in two forms: SupplierSection with fields, and
 * SupplierFacts as a plain list. Both read the same part of the draft. The fields keep no copy of
 * it: each edit is passed up as a partial change, and the new value returns through the props. The
 * access key is stored without spaces and grouped only for display, so it is normalized on the way
 * in and formatted on the way out.
 */
import {
  type DayKey,
  invoiceKeyFault,
  invoiceKeyLength,
  maxInvoiceNumberLength,
  normalizeInvoiceKey,
  type PurchaseStatus,
} from '@torvi/contracts';
import {
  Card,
  CardBody,
  CardHeader,
  Field,
  type FieldControl,
  InputField,
  Textarea,
  useDigitCaret,
} from '@torvi/ui';
import type { ReactNode } from 'react';
import { DayInput } from '#core/form/DayInput.tsx';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { formatDayKey } from '#core/stock/texts.ts';
import { SupplierPicker } from '#features/suppliers/shared/SupplierPicker.tsx';
import type { PurchaseDraft } from '../shared/purchaseDraft.ts';
import { formatInvoiceKey } from './formatInvoiceKey.ts';
import { hasKeyFault } from './offeredActions.ts';

/**
 * Supplier id and name belong together: picking a supplier sets both in one change, and clearing
 * the choice sets both to null, so that a name never stays behind with another id.
 */
type Invoice = Pick<
  PurchaseDraft,
  'supplierId' | 'supplierName' | 'invoiceNumber' | 'invoiceKey' | 'issueDate' | 'expectedDate'
>;

interface SupplierSectionProps {
  invoice: Invoice;
  status: PurchaseStatus;
  /**
   * Serves as the latest day offered for the issue date and as the reference for a late delivery.
   * The expected date has no such limit.
   */
  today: DayKey;
  onChange: (changes: Partial<Invoice>) => void;
}

/** Styles that make date fields narrower on phones, so that two fit side by side. */
const dateClasses = 'max-sm:pr-2 max-sm:pl-2.5 max-sm:tracking-tight';

/** Edits the supplier, and the number, dates and access key of the invoice. */
export function SupplierSection({ invoice, status, today, onChange }: SupplierSectionProps) {
  const { supplierId, supplierName, invoiceNumber, invoiceKey, issueDate, expectedDate } = invoice;
  // Day keys such as 2025-03-09 sort as text in calendar order, so they can be compared directly.
  // Expected on 2025-03-09, an order is late from 2025-03-10 on, but not on the day itself. The
  // check for an empty date is needed because an empty string sorts before every day. Other
  // statuses are never late.
  const isLate = status === 'ordered' && expectedDate !== '' && expectedDate < today;
  return (
    <Card>
      <CardHeader title="Fornecedor e nota" />
      <CardBody className="grid grid-cols-2 gap-x-3 gap-y-4 pt-3 sm:grid-cols-3 sm:pt-3 2xl:grid-cols-[minmax(0,1.5fr)_minmax(0,0.8fr)_9.5rem_9.5rem]">
        <Field label="Fornecedor" className="col-span-full 2xl:col-span-1">
          {(control) => (
            <SupplierPicker
              {...control}
              value={supplierId}
              valueName={supplierName}
              onChange={(supplier) =>
                onChange({
                  supplierId: supplier?.id ?? null,
                  supplierName: supplier?.name ?? null,
                })
              }
            />
          )}
        </Field>
        <InputField
          label="Número da nota"
          className="max-sm:col-span-2"
          inputMode="numeric"
          autoComplete="off"
          maxLength={maxInvoiceNumberLength}
          placeholder="Ex.: 48213"
          value={invoiceNumber}
          onChange={({ target }) => onChange({ invoiceNumber: target.value })}
        />
        <Field label="Emissão">
          {(control) => (
            <DayInput
              {...control}
              className={dateClasses}
              max={today}
              value={issueDate}
              onChange={(issueDate) => onChange({ issueDate })}
            />
          )}
        </Field>
        <Field label="Previsão de entrega" error={isLate && 'Atrasada: confira com o fornecedor.'}>
          {(control) => (
            <DayInput
              {...control}
              className={dateClasses}
              value={expectedDate}
              onChange={(expectedDate) => onChange({ expectedDate })}
            />
          )}
        </Field>
        <Field
          label="Chave de acesso"
          hint="Opcional. A chave da NF-e evita lançar a mesma nota duas vezes."
          error={hasKeyFault(invoiceKey) && invoiceKeyFault}
          className="col-span-full"
        >
          {(control) => (
            <InvoiceKeyInput
              control={control}
              value={invoiceKey}
              onChange={(key) => onChange({ invoiceKey: key })}
            />
          )}
        </Field>
      </CardBody>
    </Card>
  );
}

interface InvoiceKeyInputProps {
  control: FieldControl;
  /**
   * The key without grouping. The spaces that users see are added at rendering.
   */
  value: string;
  onChange: (key: string) => void;
}

/**
 * Edits the access key of the invoice. On phones the key takes two lines, so that users can compare all of it with the
 * paper.
 */
function InvoiceKeyInput({ control, value, onChange }: InvoiceKeyInputProps) {
  // Regrouping changes the text while the user types, which would otherwise move the caret. The
  // hook gets the same normalizing function as the change handler, so that both agree on which
  // characters belong to the key.
  const keepCaret = useDigitCaret('start', normalizeInvoiceKey);
  return (
    <Textarea
      {...control}
      data-takes-codes
      rows={1}
      autoComplete="off"
      autoCapitalize="characters"
      spellCheck={false}
      placeholder={formatInvoiceKey('0'.repeat(invoiceKeyLength))}
      value={formatInvoiceKey(value)}
      onChange={({ target }) => {
        // Has to run before onChange, while the element still holds the text and caret as the user
        // left them.
        keepCaret(target);
        // Normalizes first and cuts afterwards, so that separators don't use up the length. A full
        // key of 44 characters is displayed with 10 spaces, 54 in all; cutting that text at 44
        // first would leave only 36 characters of the key.
        onChange(normalizeInvoiceKey(target.value).slice(0, invoiceKeyLength));
      }}
      className="h-18 min-h-0 resize-none overflow-hidden font-mono max-sm:tracking-tighter sm:h-11"
    />
  );
}

/** Shows the supplier and the invoice data of a purchase that can't be edited. */
export function SupplierFacts({ invoice }: { invoice: Invoice }) {
  // Missing data is handled in two ways: supplier, number and issue date show a text saying that
  // they are absent, while the expected date and the key are left out. The supplier becomes a link
  // only if there is an id, with a general word as its text if the name is null.
  const { supplierId, supplierName, invoiceNumber, invoiceKey, issueDate, expectedDate } = invoice;
  return (
    <Card>
      <CardHeader title="Fornecedor e nota" />
      <CardBody className="pt-3 sm:pt-3">
        <dl className="grid grid-cols-2 gap-x-3 gap-y-4 sm:grid-cols-3">
          <Fact name="Fornecedor" isWide>
            {supplierId ? (
              <TextLink
                to={withQuery(paths.suppliers, { id: supplierId })}
                className="whitespace-normal"
              >
                {supplierName ?? 'Fornecedor'}
              </TextLink>
            ) : (
              'Sem fornecedor'
            )}
          </Fact>
          <Fact name="Nota fiscal">{invoiceNumber ? `NF ${invoiceNumber}` : 'Sem número'}</Fact>
          <Fact name="Emissão">{formatDayKey(issueDate) || 'Não informada'}</Fact>
          {expectedDate && <Fact name="Previsão de entrega">{formatDayKey(expectedDate)}</Fact>}
          {invoiceKey && (
            <Fact name="Chave de acesso" isWide>
              <span className="font-mono text-label">{formatInvoiceKey(invoiceKey)}</span>
            </Fact>
          )}
        </dl>
      </CardBody>
    </Card>
  );
}

interface FactProps {
  name: string;
  isWide?: boolean;
  children: ReactNode;
}

/**
 * Renders one term and its description, so it has to be placed inside a dl element. Wide facts
 * take a full row of the grid; the others may shrink below the width of their content, and long
 * values wrap.
 */
function Fact({ name, isWide, children }: FactProps) {
  return (
    <div className={isWide ? 'col-span-full' : 'min-w-0'}>
      <dt className="text-caption text-ink-3">{name}</dt>
      <dd className="wrap-anywhere">{children}</dd>
    </div>
  );
}
