import {
  dreGroupLabel,
  entryOriginLabels,
  type FinanceEntry,
  formatDate,
  formatDateTime,
  formatDayMonthYear,
  formatMonthYear,
  localDayKey,
  noonInZone,
} from '@torvi/contracts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { paymentMethodLabel } from '../../shared/entryTexts.ts';

/** Lists the details of an entry. Empty details are left out. */
export function EntryFactList({ entry }: { entry: FinanceEntry }) {
  const { timezone } = useMe().company;
  return (
    <dl className="divide-y divide-line">
      {factsOf(entry, timezone).map(([label, value]) => (
        <div key={label} className="grid grid-cols-[8.5rem_minmax(0,1fr)] gap-3 py-2.5">
          <dt className="text-label text-ink-2">{label}</dt>
          <dd className="wrap-anywhere whitespace-pre-line">{value}</dd>
        </div>
      ))}
    </dl>
  );
}

function factsOf(entry: FinanceEntry, zone: string): [string, string][] {
  const { categoryName, categoryDreGroup, competenceDate, installment, installments } = entry;
  const isIncome = entry.type === 'income';
  const group = categoryDreGroup ? dreGroupLabel(categoryDreGroup) : 'fora do resultado';
  const noAccount = entry.status === 'paid' ? 'Não atribuída' : 'Automática';
  const facts: [string, string | null | false][] = [
    ['Vencimento', formatDayMonthYear(entry.dueDate)],
    ['Competência', competenceDate && `${formatMonthYear(competenceDate)} (no DRE)`],
    [isIncome ? 'Recebido em' : 'Pago em', paidAtText(entry, zone)],
    [isIncome ? 'Conta que recebe' : 'Conta que paga', entry.accountName ?? noAccount],
    ['Categoria', categoryName ? `${categoryName} · ${group}` : 'Sem categoria'],
    ['Forma de pagamento', paymentMethodLabel(entry.paymentMethod)],
    ['Fornecedor', entry.supplierName],
    [isIncome ? 'Cliente ou pagador' : 'Favorecido', entry.counterparty],
    ['Nº do documento', entry.documentNumber],
    [
      'Parcela',
      installment !== null && (installments ?? 0) > 1 && `${installment} de ${installments}`,
    ],
    ['Origem', entry.origin !== 'manual' && entryOriginLabels[entry.origin]],
    ['Observação', entry.notes],
  ];
  return facts.filter((fact): fact is [string, string] => Boolean(fact[1]));
}

/**
 * Returns when the entry was paid. Payments that were entered on a later day are stored with noon as their time, so
 * only their date is shown.
 */
function paidAtText({ paidAt }: FinanceEntry, zone: string): string | null {
  if (!paidAt) return null;
  const isNoon = paidAt === noonInZone(localDayKey(paidAt, zone), zone);
  return isNoon ? formatDate(paidAt, zone) : formatDateTime(paidAt, zone);
}
