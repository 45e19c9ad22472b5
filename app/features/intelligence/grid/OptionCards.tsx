import { countLabel, formatQuantity, percentText, type SizeGridOption } from '@torvi/contracts';
import { ChartCard } from '#features/statistics/shared/ChartCard.tsx';
import { RankedBarList } from '#features/statistics/shared/RankedBarList.tsx';
import { ColorDot } from './ColorDot.tsx';
import { SizeShareChart } from './SizeShareChart.tsx';

/** Shows how the pieces sold are divided among the values of an option, such as its sizes or colours. */
export function ShareCard({ option }: { option: SizeGridOption }) {
  const { kind, values } = option;
  const name = option.name.toLowerCase();
  const title = `Vendas por ${name}`;
  const subtitles = {
    size: `Participação de cada ${name} nas peças vendidas`,
    color: 'Cores com nomes parecidos (Preta e Preto) contam juntas',
    other: undefined,
  };
  return (
    <ChartCard title={title} subtitle={subtitles[kind]} table={tableOf(option, title)}>
      {kind === 'size' ? (
        <SizeShareChart rows={values} />
      ) : (
        <RankedBarList
          aria-label={title}
          items={values.map(({ value, sharePercent, soldQty }) => ({
            key: value,
            mark: <ColorDot value={value} />,
            label: value,
            value: sharePercent,
            valueLabel: percentText(sharePercent),
            details: [countLabel(soldQty, 'peça', 'peças')],
          }))}
        />
      )}
    </ChartCard>
  );
}

/** Shows which percentage of the available pieces was sold, for each value of an option. */
export function SellThroughCard({ option }: { option: SizeGridOption }) {
  const counted = option.values.filter(({ sellThroughPercent }) => sellThroughPercent !== null);
  const title = `Quanto já vendeu de cada ${option.name.toLowerCase()}`;
  return (
    <ChartCard
      title={title}
      subtitle="De tudo o que você teve (vendido + estoque), quanto saiu"
      table={counted.length > 0 ? tableOf(option, title) : undefined}
    >
      {counted.length > 0 ? (
        <RankedBarList
          aria-label={title}
          scaleMax={100}
          items={counted.map(({ value, sellThroughPercent, stock }) => ({
            key: value,
            label: value,
            value: sellThroughPercent ?? 0,
            valueLabel: `${percentText(sellThroughPercent ?? 0, 0)} vendido`,
            details: [`${formatQuantity(stock ?? 0)} em estoque`],
          }))}
        />
      ) : (
        <p className="text-ink-2 text-label">
          Sem controle de estoque nestes produtos: não dá para calcular o quanto da grade já vendeu.
        </p>
      )}
    </ChartCard>
  );
}

const tableOf = ({ name, values }: SizeGridOption, caption: string) => ({
  caption,
  columns: [name, 'Participação', 'Vendidas', 'Em estoque', 'Já vendeu'],
  rows: () =>
    values.map(({ value, sharePercent, soldQty, stock, sellThroughPercent }) => [
      value,
      percentText(sharePercent),
      formatQuantity(soldQty),
      stock === null ? '–' : formatQuantity(stock),
      sellThroughPercent === null ? '–' : percentText(sellThroughPercent, 0),
    ]),
});
