/*
 * Shows figures and progress: key figures, price tags, change badges, rings, bars and sparklines.
 * One piece of state, `revenue`, links the first card to the first ring, and both the card and the
 * button below raise it through `sellMore`. The other examples are constants, many of them at the
 * edges: zero, above the maximum, a flat line, a single point.
 */
import {
  AnimatedNumber,
  Button,
  Card,
  DeltaBadge,
  KpiCard,
  PriceTag,
  ProgressBar,
  ProgressRing,
  Sparkline,
  type SparklineTone,
  Stat,
} from '@torvi/ui';
import { useState } from 'react';
import TrendUp from '~icons/ph/trend-up';
import Wallet from '~icons/ph/wallet';
import { Samples } from '../Samples.tsx';

export const title = 'Valores e andamento';

/**
 * Shared by several sparklines. The expenses card reverses a copy, because `reverse` works in
 * place and would turn the others round too.
 */
const week = [420, 560, 380, 910, 840, 1010, 1240];
/**
 * A plain list, so unlike a `Record` it doesn't make the type check demand new tones.
 */
const lineTones: SparklineTone[] = [
  'primary',
  'success',
  'warning',
  'danger',
  'info',
  'accent',
  'neutral',
];

export default function Figures() {
  const [revenue, setRevenue] = useState(1842_90);
  // Adds 25735 cents: 184290 becomes 210025. The updater form works from the latest value, so
  // quick clicks all count.
  const sellMore = () => setRevenue((cents) => cents + 257_35);
  // The first ring shows the remainder after whole steps of 10000 cents: 184290 gives 4290, and
  // one sale later 210025 gives 25, so the ring starts over instead of staying full.
  return (
    <>
      <div className="grid grid-cols-2 gap-3 lg:grid-cols-4">
        <KpiCard
          label="Faturamento hoje"
          value={<AnimatedNumber value={revenue} format="money" />}
          delta={18}
          deltaLabel="vs. ontem"
          icon={<TrendUp />}
          sparkline={week}
          onClick={sellMore}
        />
        <KpiCard
          label="Despesas do mês"
          value="R$ 6.120,00"
          delta={4.25}
          invertDelta
          deltaLabel="vs. fevereiro"
          icon={<Wallet />}
          sparkline={[...week].reverse()}
        />
        <KpiCard label="Valor em estoque" value="R$ 1.284.930,00" hint="a preço de custo" />
        <KpiCard loading label="Vendas hoje" value="" icon={<TrendUp />} />
      </div>

      <Samples>
        {(['xl', 'lg', 'md', 'sm'] as const).map((size) => (
          <PriceTag key={size} size={size} cents={129_90} oldCents={159_90} />
        ))}
        <PriceTag hidden cents={129_90} />
        <DeltaBadge value={18} />
        <DeltaBadge value={-4.2} />
        <DeltaBadge value={-4.2} invert suffix="vs. ontem" />
      </Samples>

      <Samples>
        <ProgressRing value={revenue % 100_00} max={100_00} aria-label="Meta da semana" />
        <ProgressRing value={150} tone="success" aria-label="Meta do dia" />
        <ProgressRing value={0} aria-label="Meta do mês" />
        <ProgressRing value={3} max={5} label="3/5" size={72} strokeWidth={7} aria-label="Passos" />
        <Button variant="soft" size="sm" onClick={sellMore}>
          Vender mais
        </Button>
      </Samples>

      <div className="grid gap-4 lg:grid-cols-3">
        <Card className="grid content-start gap-4 p-4">
          <ProgressBar label="Fotos" value={3} max={10} />
          <ProgressBar label="Limite do mês" value={6120} max={7500} />
          <ProgressBar label="Usuários" value={12} max={10} />
          <ProgressBar label="Pedidos" value={0} max={10} size="sm" />
        </Card>
        <Card className="grid grid-cols-3 gap-4 p-4">
          <Stat label="Ativos" value="12" />
          <Stat label="Usos" value="1.840" hint="no total" />
          <Stat label="Descontos" value="R$ 12.390,00" delta={-3.4} />
        </Card>
        <Card className="grid grid-cols-2 gap-4 p-4">
          {lineTones.map((tone) => (
            <Sparkline key={tone} data={week} tone={tone} aria-label={tone} />
          ))}
          <Sparkline data={[5, 5, 5]} aria-label="Sempre igual" />
          <Sparkline data={[5]} aria-label="Um só valor" />
        </Card>
      </div>
    </>
  );
}
