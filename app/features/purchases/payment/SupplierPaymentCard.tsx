/*
 * Renders the payment section of a purchase: method, terms, installments and a check of their sum
 * against the total. The card keeps no state of its own: it reads the draft and sends partial
 * changes through onChange, so a change becomes visible when the parent passes a new draft. One
 * check per render feeds both the notice and the amount of an added installment. Picking terms
 * sends planTerm, from which the rows are derived elsewhere, while editing, adding or removing a
 * row clears it. If the purchase isn't editable, the same data appears as text, without controls.
 */
import {
  addDays,
  type DayKey,
  formatMoney,
  type PaymentMethodType,
  type PurchaseStatus,
  paymentMethodLabels,
  paymentMethodTypes,
} from '@torvi/contracts';
import { Button, Card, CardBody, Chip, cx, Notice, SelectField } from '@torvi/ui';
import Plus from '~icons/ph/plus-bold';
import Shuffle from '~icons/ph/shuffle';
import {
  checkDraftInstallments,
  type InstallmentCheck,
  paymentTermPresets,
  splitInstallmentsEvenly,
  splitOpenInstallments,
} from '../shared/installments.ts';
import { type DraftInstallment, newLineKey, type PurchaseDraft } from '../shared/purchaseDraft.ts';
import { FixedInstallment, InstallmentRow } from './InstallmentRow.tsx';

type Payment = Pick<PurchaseDraft, 'paymentMethod' | 'installments' | 'planTerm' | 'issueDate'>;

interface SupplierPaymentCardProps {
  draft: Payment;
  totalCents: number;
  /**
   * The last fallback for dating an added installment, if neither an earlier installment nor the
   * invoice has a date.
   */
  todayKey: DayKey;
  editable: boolean;
  /**
   * Decides how a wrong sum is split again: across all installments in a draft, across the open
   * ones after that.
   */
  status: PurchaseStatus;
  /**
   * Receives just the fields that change, so a caller that edits installments by hand must also
   * send `planTerm: null`.
   */
  onChange: (changes: Partial<Payment>) => void;
}

export function SupplierPaymentCard(props: SupplierPaymentCardProps) {
  const { draft, totalCents, editable, onChange } = props;
  const { paymentMethod, installments } = draft;
  const check = checkDraftInstallments(draft, totalCents);
  // An empty payment method stays an empty string here, which the `||` below turns into "não
  // informada".
  const method = paymentMethod && paymentMethodLabels[paymentMethod];

  // The bottom line depends on the installments. Without any, a sentence explains the single
  // payable. With some, the check appears while editing, or if the sum is wrong; a fixed purchase
  // whose installments match shows no notice.
  return (
    <Card>
      <CardBody className="grid gap-4">
        <div className="grid gap-3 sm:grid-cols-[minmax(0,1fr)_14rem]">
          <header>
            <h2 className="text-title font-semibold">Pagamento ao fornecedor</h2>
            <p className="text-caption text-ink-3">
              {editable
                ? 'Ao confirmar, as parcelas viram contas a pagar em Finanças.'
                : 'Como esta compra é paga.'}
            </p>
          </header>
          {editable && (
            <SelectField
              label="Forma de pagamento"
              value={paymentMethod}
              onChange={({ target }) =>
                onChange({ paymentMethod: target.value as PaymentMethodType | '' })
              }
            >
              <option value="">Não informada</option>
              {paymentMethodTypes.map((type) => (
                <option key={type} value={type}>
                  {paymentMethodLabels[type]}
                </option>
              ))}
            </SelectField>
          )}
        </div>
        {!editable && <p>Forma de pagamento: {method || 'não informada'}</p>}
        {editable && <Terms {...props} />}
        {installments.length > 0 && <Installments {...props} />}
        <div className="flex flex-wrap items-center justify-end gap-x-3 gap-y-2">
          {installments.length === 0 ? (
            <p className="min-w-[min(15rem,100%)] flex-1 text-label text-ink-2">
              {editable
                ? 'Sem parcelas: uma conta a pagar com o total, vencendo no dia em que a compra for confirmada.'
                : 'À vista: uma conta a pagar com o total.'}
            </p>
          ) : (
            (editable || !check.ok) && <PlanCheck {...props} check={check} />
          )}
          {editable && (
            <Button
              variant="ghost"
              size="sm"
              leftIcon={<Plus />}
              disabled={totalCents <= 0}
              onClick={() => onChange(withOneMore(props, check))}
              className="-mr-3"
            >
              Adicionar parcela
            </Button>
          )}
        </div>
      </CardBody>
    </Card>
  );
}

/** Offers the usual payment terms, such as "30/60 dias". */
function Terms({ draft, totalCents, onChange }: SupplierPaymentCardProps) {
  // Terms divide a total, so their chips stay disabled at 0. The chip for a single payment stays
  // enabled, because it merely clears the installments and the terms.
  const hasTotal = totalCents > 0;
  return (
    <fieldset>
      <legend className="mb-1.5 text-label font-medium">Condição</legend>
      <div className="flex flex-wrap gap-x-1.5 gap-y-3">
        <Chip
          selected={draft.installments.length === 0 && !draft.planTerm}
          onClick={() => onChange({ installments: [], planTerm: null })}
        >
          À vista na confirmação
        </Chip>
        {paymentTermPresets
          .filter(({ key }) => key !== 'a_vista')
          .map(({ key, label }) => (
            <Chip
              key={key}
              selected={draft.planTerm === key}
              disabled={!hasTotal}
              // `withUpdatedInstallments` creates the installments for these terms, and updates them when the total
              // changes.
              onClick={() => onChange({ planTerm: key })}
            >
              {label}
            </Chip>
          ))}
      </div>
      {!hasTotal && (
        <p className="mt-2 text-caption text-ink-3">Adicione os itens para dividir em parcelas.</p>
      )}
    </fieldset>
  );
}

/**
 * Finds rows by key, not by index, so changing or removing one leaves the others with their own
 * data. The number shown is the position, so it moves up after a removal.
 */
function Installments({ draft: { installments }, editable, onChange }: SupplierPaymentCardProps) {
  // Once the user edits the installments, they no longer follow the payment terms.
  const set = (changed: DraftInstallment[]) => onChange({ installments: changed, planTerm: null });
  return (
    <ol className={cx('grid', editable ? 'gap-3' : 'divide-y divide-line')}>
      {installments.map((installment, index) =>
        editable ? (
          <InstallmentRow
            key={installment.key}
            number={index + 1}
            installment={installment}
            onChange={(changed) =>
              set(installments.map((each) => (each.key === changed.key ? changed : each)))
            }
            onRemove={() => set(installments.filter(({ key }) => key !== installment.key))}
          />
        ) : (
          <FixedInstallment key={installment.key} number={index + 1} installment={installment} />
        ),
      )}
    </ol>
  );
}

/** Shows whether the installments add up to the total. If they don't, offers to split the total again. */
function PlanCheck({
  draft: { installments },
  totalCents,
  editable,
  status,
  onChange,
  check,
}: SupplierPaymentCardProps & { check: InstallmentCheck }) {
  // Once the order is confirmed, its paid installments are booked in the finances and must not change.
  const isOrdered = status !== 'draft';
  // Example with 40_00 paid, 60_00 open and a new total of 90_00: a draft becomes 45_00 and 45_00,
  // an ordered purchase 40_00 and 50_00.
  const split = isOrdered ? splitOpenInstallments : splitInstallmentsEvenly;
  // Stays 0 in a draft, even if installments are marked as paid, because there all of them may
  // change. Once it equals the number of installments, nothing is left to adjust and the button is
  // hidden.
  const fixed = isOrdered ? installments.filter(({ paid }) => paid).length : 0;
  return (
    <Notice
      role="status"
      tone={check.ok ? 'success' : 'danger'}
      className={check.ok ? 'min-w-60 flex-1 bg-transparent p-0' : 'basis-full'}
      action={
        !check.ok &&
        editable &&
        totalCents > 0 &&
        fixed < installments.length && (
          <Button
            variant="outline"
            size="sm"
            leftIcon={<Shuffle />}
            onClick={() => onChange({ installments: split(installments, totalCents) })}
          >
            {fixed > 0 ? 'Dividir o que falta pagar' : 'Dividir o total igualmente'}
          </Button>
        )
      }
    >
      {describeCheck(check, totalCents)}
    </Notice>
  );
}

/**
 * Picks one sentence, and the order matters: a missing amount is reported before a wrong sum. A
 * positive difference means that the installments exceed the total. Example: a sum of 100_00 for a
 * purchase of 90_00 gives "passam" with R$ 10,00; a sum of 80_00 gives "faltam" with the same
 * amount.
 */
function describeCheck(
  { ok, problem, sumCents, differenceCents }: InstallmentCheck,
  totalCents: number,
): string {
  const total = formatMoney(totalCents);
  if (ok) return `As parcelas fecham com o total de ${total}.`;
  if (problem === 'zero_amount') return 'Toda parcela precisa de valor.';
  const way = differenceCents > 0 ? 'passam' : 'faltam';
  const difference = formatMoney(Math.abs(differenceCents));
  return `As parcelas somam ${formatMoney(sumCents)} e a compra é de ${total}: ${way} ${difference}.`;
}

/** Adds an installment with the amount that is still missing, due 30 days after the last one. */
function withOneMore(
  { draft: { installments, issueDate }, totalCents, todayKey }: SupplierPaymentCardProps,
  { sumCents }: InstallmentCheck,
): Partial<Payment> {
  // Takes the date of the last row in the list, which needn't be the latest date. `||` instead of
  // `??` makes an empty date fall through to the next candidate.
  const last = installments.at(-1)?.dueDate || issueDate || todayKey;
  // With a total of 90_00 and a sum of 40_00, the new installment gets 50_00. If the sum already
  // exceeds the total, it gets 0 rather than a negative amount, and the user has to enter one.
  const next: DraftInstallment = {
    key: newLineKey(),
    dueDate: addDays(last, 30),
    amountCents: Math.max(0, totalCents - sumCents),
    paid: false,
  };
  // Clearing planTerm protects the added row: withUpdatedInstallments returns a draft without
  // terms unchanged, but would otherwise rebuild the list from the terms and drop the extra row.
  return { installments: [...installments, next], planTerm: null };
}
