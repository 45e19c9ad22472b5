import type { AbcClass, OrderSource } from '@torvi/contracts';

const chart1 = 'var(--color-chart-1)';
const surface = 'var(--color-surface)';

/** Colours for the series of a chart. Only a few, because users must be able to tell them apart. */
export const chartSeriesColors = [
  chart1,
  'var(--color-chart-2)',
  'var(--color-chart-3)',
  'var(--color-chart-4)',
  'var(--color-chart-5)',
] as const;

/** Colour for everything that has no colour of its own, such as "Outros". */
export const chartOtherColor = 'var(--color-chart-6)';
export const chartEmptyColor = 'var(--color-surface-2)';

/** Colours of a heat map, from the lowest to the highest values. */
export const heatScaleColors = [
  mix(18, surface),
  mix(40, surface),
  mix(65, surface),
  chart1,
  mix(70, 'var(--color-ink)'),
] as const;

/** Returns the index in `heatScaleColors` for a value: 0 up to a fifth of the highest value, 4 above four fifths. */
export function heatStep(value: number, highest: number): number {
  return Math.min(4, Math.ceil((value / highest) * 5) - 1);
}

export const abcClassColors: Record<AbcClass, string> = {
  A: 'var(--color-primary-strong)',
  B: 'var(--color-primary)',
  C: 'var(--color-primary-soft-2)',
};

export const flowColors = { income: 'var(--color-success)', expense: 'var(--color-ink)' } as const;

export const salesChannels: Record<OrderSource, { label: string; color: string }> = {
  pos: { label: 'Loja (PDV)', color: chartSeriesColors[0] },
  catalog: { label: 'Catálogo online', color: chartSeriesColors[1] },
  manual: { label: 'Pedido manual', color: chartSeriesColors[2] },
  api: { label: 'Integrações', color: chartSeriesColors[3] },
};

function mix(percent: number, other: string) {
  return `color-mix(in oklab, ${chart1} ${percent}%, ${other})`;
}
