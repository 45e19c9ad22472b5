/*
 * Tells the month's net result three ways: as an amount, as a share of revenue and as money per R$
 * 100 sold. The sign of the profit picks the wording and colour, and the absence of revenue
 * removes the parts that rest on a margin. The lines below lead from gross revenue to the costs
 * and the operating result, and a link opens the full statement for the same month.
 */
import { formatMoney, type MonthKey, type ResultAnswer, roundHalfUp } from '@torvi/contracts';
import { cx, Highlight } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { usePrivacyHidden } from '#core/money/usePrivacyStore.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import HandCoins from '~icons/ph/hand-coins';
import { Amount } from '../shared/Amount.tsx';
import { formatPercent } from '../shared/formatPercent.ts';
import { GrowBar } from '../shared/GrowBar.tsx';
import { AmountLines, AnswerCard } from './AnswerCard.tsx';

interface ResultCardProps {
  result: ResultAnswer;
  /**
   * Needed just for the link to the income statement; the figures themselves come from `result`.
   */
  month: MonthKey;
}

/** Shows the month's net profit, and how it results from revenue and costs. */
export function ResultCard({ result, month }: ResultCardProps) {
  const money = useMoney();
  // The "A cada R$ 100" sentence calls `formatMoney` directly, so it has to put in its own mask,
  // "R$ ••", when amounts are hidden. The margin bar is left out in that case too.
  const isHidden = usePrivacyHidden();
  // Costs have no field of their own and are found as net profit minus revenue. A profit of 8500
  // on 100000 cents gives -91500, so the costs line comes out negative and, added to revenue,
  // yields the net profit.
  const { netProfitCents, grossRevenueCents, operatingResultCents, netMarginPercent } = result;
  // Breaking even counts as having money left.
  const isLeft = netProfitCents >= 0;
  // A share of revenue has no meaning without revenue, so null then stands for "no margin" and
  // drops the bar and the finding.
  const margin = grossRevenueCents > 0 ? netMarginPercent : null;
  // A margin in percent equals reais per R$ 100, so times 100 it is in cents: 8.5 becomes 850, or
  // R$ 8,50. The bar takes the margin as its width, held between 2 and 100: a margin of 0.4 still
  // shows a sliver of 2%. The block spans two grid rows because the sales and cash cards fill them
  // with two separate blocks.
  return (
    <AnswerCard
      onInk
      eyebrow="Resultado"
      icon={<HandCoins />}
      title={result.title}
      explanation={result.explanation}
      answer={
        <>
          <Amount
            cents={netProfitCents}
            className={cx(
              'mt-0.5 font-figures text-figure-xl font-semibold',
              isLeft ? 'text-accent' : 'text-danger',
            )}
          />
          <p className="text-caption text-ink-2">
            {margin === null
              ? 'Sem receita no mês ainda.'
              : `${isLeft ? 'Sobrou' : 'Faltou'} ${formatPercent(Math.abs(margin))} da receita de ${money(grossRevenueCents)}.`}
          </p>
        </>
      }
    >
      <div className="mt-3.5 flex flex-col items-start xl:row-span-2">
        {margin !== null && isLeft && !isHidden && (
          <div className="mb-3.5 h-2 w-full overflow-clip rounded-full bg-surface-3">
            <div className="h-full" style={{ width: `${Math.min(100, Math.max(2, margin))}%` }}>
              <GrowBar className="rounded-full bg-accent" delay={0.35} />
            </div>
          </div>
        )}
        <div className="w-full">
          <AmountLines
            lines={[
              { key: 'revenue', label: 'Receita bruta', amount: money(grossRevenueCents) },
              {
                key: 'costs',
                label: 'Custos, impostos e despesas',
                amount: money(netProfitCents - grossRevenueCents),
              },
              {
                key: 'operating',
                label: 'Resultado operacional',
                amount: (
                  <span className={cx(operatingResultCents < 0 && 'text-danger')}>
                    {money(operatingResultCents)}
                  </span>
                ),
              },
            ]}
          />
        </div>
        {margin !== null && (
          <p className="mt-auto pt-4 text-figure-lg font-medium">
            A cada <span className="whitespace-nowrap">R$ 100</span> vendidos,
            {isLeft ? ' sobraram ' : ' faltaram '}
            <span className="whitespace-nowrap">
              <Highlight>
                {isHidden ? 'R$ ••' : formatMoney(roundHalfUp(Math.abs(margin) * 100))}
              </Highlight>
            </span>
            {isLeft ? ' depois de pagar tudo.' : ' para pagar tudo.'}
          </p>
        )}
        <TextLink
          to={withQuery(paths.incomeStatement, { mes: month })}
          arrow
          className="mt-3 text-label text-ink"
        >
          Ver o DRE completo
        </TextLink>
      </div>
    </AnswerCard>
  );
}
