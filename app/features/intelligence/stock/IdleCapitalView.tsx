/*
 * Shows either a message that nothing is idle, or a finding with the totals followed by the list
 * of products. The permission to see costs is read once at the top and handed to both parts, so
 * they agree on it. The totals come ready in `idle`; nothing is added up here.
 */
import { countLabel, formatQuantity, type IdleStock, productMatrixClasses } from '@torvi/contracts';
import { Card, EmptyState, Highlight, InsightCard, Stat } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { usePrivacyHidden } from '#core/money/usePrivacyStore.ts';
import { usePermission } from '#core/session/usePermission.ts';
import CheckCircle from '~icons/ph/check-circle-fill';
import { daysText } from './coverageTexts.ts';
import { IdleList } from './IdleList.tsx';

/** Lists products that haven't sold for a long time, and how much money is tied up in them. */
export function IdleCapitalView({ idle }: { idle: IdleStock }) {
  const seesCosts = usePermission('products.view_cost');
  // `units` decides, not the length of the list. The permission hook stays above this return,
  // because React needs the same hooks in the same order on each render.
  if (idle.units <= 0) {
    return (
      <Card>
        <EmptyState
          compact
          icon={<CheckCircle />}
          title="Nenhuma peça parada"
          description={`Tudo o que tem estoque vendeu nos últimos ${daysText(idle.days)} (ou chegou há pouco).`}
        />
      </Card>
    );
  }
  return (
    <>
      <IdleFinding idle={idle} seesCosts={seesCosts} />
      <IdleList idle={idle} seesCosts={seesCosts} />
    </>
  );
}

interface IdleFindingProps {
  idle: IdleStock;
  seesCosts: boolean;
}

/**
 * A null `costCents` changes the title and removes the cost figure, while the sale value stays.
 * With 12 pieces and 45000 cents, the title gives the money first and then "parados em 12 peças";
 * with null, it begins with "12 peças" and goes straight on to "sem venda há". A cost of 0 is not
 * null, so it is shown as an amount.
 */
function IdleFinding({
  idle: { units, costCents, valueCents, unitsWithoutCost, days },
  seesCosts,
}: IdleFindingProps) {
  const money = useMoney();
  const isHidden = usePrivacyHidden();
  const pieces = countLabel(units, 'peça', 'peças');
  // The note on pieces without a cost explains why the cost total may be lower than expected. It
  // needs both the permission and at least one such piece.
  return (
    <InsightCard
      aria-label="Capital parado"
      eyebrow="Capital parado"
      title={
        <>
          <Highlight>{costCents === null ? pieces : money(costCents)}</Highlight>
          {costCents !== null && ` parados em ${pieces}`} sem venda há {daysText(days)}
        </>
      }
    >
      <div className="mt-1 mb-4 flex flex-wrap gap-x-10 gap-y-3 text-ink">
        <Stat label="Peças paradas" value={formatQuantity(units)} />
        {costCents !== null && <Stat label="Pelo custo" value={money(costCents)} />}
        <Stat label="Pelo preço de venda" value={money(valueCents)} />
      </div>
      <p className="max-w-prose text-label">
        {productMatrixClasses.encalhe.recommendation}
        {seesCosts &&
          unitsWithoutCost > 0 &&
          ` ${countLabel(unitsWithoutCost, 'peça está', 'peças estão')} sem custo e ficaram fora da soma.`}
        {isHidden && ' Os valores estão ocultos.'}
      </p>
    </InsightCard>
  );
}
