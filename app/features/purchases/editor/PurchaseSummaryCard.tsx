/*
 * Shows the cost summary of a purchase: the total, the value of the items, and the three amounts
 * that change it. Nothing is added up here; totals and goods come in ready-made, and an edit goes
 * out through onChange as a change to one amount, so the total moves only when the parent passes
 * new props. Editable purchases get an input for each amount, while others get plain rows for
 * those that aren't zero. The buttons at the bottom are supplied by the parent.
 */
import { formatMoney, goodsLabel, roundHalfUp, singularUnit } from '@torvi/contracts';
import { Badge, Card, Fault, MoneyInput, PriceTag } from '@torvi/ui';
import { type ReactNode, useId } from 'react';
import { PurchaseStatusBadge } from '#core/stock/statuses.tsx';
import type { DraftTotals, PurchaseDraft } from '../shared/purchaseDraft.ts';

/**
 * The only part of the draft that this card may change. All three are in cents.
 */
type Costs = Pick<PurchaseDraft, 'freightCents' | 'otherCostsCents' | 'discountCents'>;

interface PurchaseSummaryCardProps extends Pick<DraftTotals, 'totals' | 'goods'> {
  /** Undefined: the purchase is new. */
  status: Parameters<typeof PurchaseStatusBadge>[0]['status'] | undefined;
  costs: Costs;
  isEditable: boolean;
  /** True while a request is running. The fields are disabled then. */
  isLocked: boolean;
  /**
   * Gets only the changed amount, so the parent has to merge it into the draft and not replace the
   * other costs with it.
   */
  onChange: (changes: Partial<Costs>) => void;
  /** Buttons for the next steps, and the reason if the purchase can't be saved. */
  foot: ReactNode;
}

/** Shows the total cost of a purchase. Freight, other costs and discount can be edited here. */
export function PurchaseSummaryCard({
  status,
  totals,
  goods,
  costs,
  isEditable,
  isLocked,
  onChange,
  foot,
}: PurchaseSummaryCardProps) {
  // The total can be negative if the discount is larger than everything else. It is still shown as
  // it is, with a message below the costs; a total of exactly zero brings no message.
  const { totalCents, itemsTotalCents } = totals;
  const { freightCents, otherCostsCents, discountCents } = costs;
  // One entry in goods stands for one unit of measure. With a single entry, the average is the
  // total divided by its quantity: 10.00 for 3 pieces is 1000 / 3 = 333.33 cents, rounded to 3.33.
  // With two entries there is no common divisor, and with none there is no first entry, so the
  // average is left out in both cases.
  const [first, ...others] = goods;
  // An average cost is shown only if all goods have the same unit.
  const single = others.length === 0 && first;
  // Each amount is compared on its own and not as a sum, because freight of 5.00 and a discount of
  // 5.00 would cancel out although both are still divided among the goods.
  const hasExtra = freightCents !== 0 || otherCostsCents !== 0 || discountCents !== 0;
  return (
    <Card role="region" aria-label="Resumo" className="overflow-hidden xl:sticky xl:top-20">
      <div data-theme="dark" className="bg-dark px-4 py-4.5 text-ink sm:px-5">
        <div className="flex items-center justify-between gap-3">
          <h2 className="text-title font-semibold">Resumo</h2>
          {status ? (
            <PurchaseStatusBadge status={status} size="md" />
          ) : (
            <Badge dot>Novo rascunho</Badge>
          )}
        </div>
        <p className="mt-3 text-label text-ink-2">Total</p>
        <PriceTag
          cents={totalCents}
          size="xl"
          className="block text-[2.25rem]/11 tracking-[-0.045em]"
        />
        {single && (
          <p className="text-label text-ink-2">
            Custo final médio por {singularUnit(single.unit)}{' '}
            <b className="font-semibold text-ink">
              {formatMoney(roundHalfUp(totalCents / single.quantity))}
            </b>
          </p>
        )}
      </div>
      <div inert={isLocked} className="grid gap-2.5 px-4 pt-3.5 pb-4 sm:px-5">
        <SummaryRow label="Itens" hint={goodsLabel(goods)} value={formatMoney(itemsTotalCents)} />
        {isEditable ? (
          <>
            <CostField
              label="Frete"
              value={freightCents}
              onChange={(cents) => onChange({ freightCents: cents })}
            />
            <CostField
              label="Outras despesas"
              hint="Seguro, IPI e ICMS-ST que não estão no preço dos itens. Entram no custo das peças."
              value={otherCostsCents}
              onChange={(cents) => onChange({ otherCostsCents: cents })}
            />
            <CostField
              label="Desconto da nota"
              value={discountCents}
              onChange={(cents) => onChange({ discountCents: cents })}
            />
          </>
        ) : (
          <>
            {freightCents !== 0 && (
              <SummaryRow label="Frete" value={`+ ${formatMoney(freightCents)}`} />
            )}
            {otherCostsCents !== 0 && (
              <SummaryRow label="Outras despesas" value={`+ ${formatMoney(otherCostsCents)}`} />
            )}
            {discountCents !== 0 && (
              <SummaryRow label="Desconto" value={`− ${formatMoney(discountCents)}`} />
            )}
          </>
        )}
        <Fault className="text-label">
          {totalCents < 0 && 'O desconto passa do valor da compra.'}
        </Fault>
        {hasExtra && (
          <p className="border-t border-line pt-3 text-caption text-ink-3">
            Frete, despesas e desconto são divididos entre as peças pelo valor de cada uma. É o
            custo final que entra no custo médio.
          </p>
        )}
      </div>
      {foot && <div className="grid gap-2.5 px-4 pb-4 sm:px-5 sm:pb-5">{foot}</div>}
    </Card>
  );
}

interface SummaryRowProps {
  label: string;
  hint?: ReactNode;
  /**
   * Already formatted, including the sign. The discount is held as a positive amount, and its
   * minus is only put in front of the text.
   */
  value: string;
}

function SummaryRow({ label, hint, value }: SummaryRowProps) {
  return (
    <div className="flex min-h-9 items-center justify-between gap-3">
      <p>
        {label}
        {hint && <small className="block text-caption text-ink-3">{hint}</small>}
      </p>
      <p className="font-figures text-figure-md font-semibold whitespace-nowrap tabular-nums">
        {value}
      </p>
    </div>
  );
}

interface CostFieldProps {
  label: string;
  /**
   * Shown below the field over the full width, and tied to the input as its description for screen
   * readers.
   */
  hint?: string;
  value: number;
  onChange: (cents: number) => void;
}

/**
 * Lays out a label and a money input for one amount in cents. It holds no state: the input shows
 * the value from the parent and reports each change back.
 */
function CostField({ label, hint, value, onChange }: CostFieldProps) {
  // A generated id keeps label, input and hint connected although this component appears several
  // times on the page. The id of the hint is derived from it, and is set on the input only if
  // there is a hint.
  const id = useId();
  return (
    <div className="grid grid-cols-[minmax(0,1fr)_9.5rem] items-center gap-x-3 gap-y-1">
      <label htmlFor={id}>{label}</label>
      <MoneyInput
        id={id}
        aria-describedby={hint && `${id}-hint`}
        allowEmpty
        value={value}
        onChange={onChange}
        className="[&_input]:text-right"
      />
      {hint && (
        <small id={`${id}-hint`} className="col-span-full text-caption text-ink-3">
          {hint}
        </small>
      )}
    </div>
  );
}
