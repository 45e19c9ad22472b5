/*
 * Combines the categories outside the result with total investments into one list, drops zero
 * amounts and shows the rest with their signs. If nothing is left, the card doesn't appear at all.
 */
import type { DreReport } from '@torvi/contracts';
import { Card, CardHeader } from '@torvi/ui';
import { Amount } from '../shared/Amount.tsx';

/** Lists money that moved but doesn't count in the result, such as investments and purchases of goods. */
export function OutsideResultCard({ report }: { report: DreReport }) {
  const { outsideResultByCategory, investmentsCents } = report.info;
  // Category amounts keep the sign from the report, but investments are always shown as money
  // going out: both 50,000 and -50,000 become -50,000. A category without an id uses its name as
  // the key, so such names must differ.
  const items = [
    ...outsideResultByCategory.map(({ categoryId, name, amountCents }) => ({
      key: categoryId ?? name,
      name,
      cents: amountCents,
    })),
    {
      key: 'investments',
      name: 'Investimentos (equipamentos, reformas)',
      cents: 0 - Math.abs(investmentsCents),
    },
  ].filter(({ cents }) => cents !== 0);
  // This check has to follow the filter, because the investments item is always in the list at
  // first, even with an amount of 0.
  if (items.length === 0) return null;
  return (
    <Card>
      <CardHeader
        title="Fora do resultado"
        subtitle="Mexeram no caixa, mas não são receita nem despesa."
      />
      <ul className="px-4 pt-3 sm:px-5">
        {items.map(({ key, name, cents }) => (
          <li
            key={key}
            className="flex justify-between gap-3 border-t border-line py-2 text-label first:border-t-0"
          >
            {name}
            <Amount plus ticker={false} cents={cents} className="font-semibold" />
          </li>
        ))}
      </ul>
      <p className="border-t border-line px-4 py-3.5 text-caption text-ink-2 sm:px-5">
        Compra de mercadoria vira custo quando a peça é vendida (no custo das mercadorias vendidas).
        Contar a compra também seria contar duas vezes.
      </p>
    </Card>
  );
}
