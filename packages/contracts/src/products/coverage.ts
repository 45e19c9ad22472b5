import type { StatusTone } from '../tone.ts';

/** Levels for how long a product's stock will last at its recent sales rate. */
export const coverageStatuses = ['ruptura', 'critico', 'atencao', 'ok', 'excesso'] as const;
export type CoverageStatus = (typeof coverageStatuses)[number];

export const coverageStatusMeta: Readonly<
  Record<CoverageStatus, { label: string; description: string; tone: StatusTone }>
> = {
  ruptura: { label: 'Ruptura', description: 'Esgotado e com venda recente.', tone: 'danger' },
  critico: { label: 'Crítico', description: 'Acaba em até 7 dias.', tone: 'danger' },
  atencao: { label: 'Atenção', description: 'Acaba em até 15 dias.', tone: 'warning' },
  ok: { label: 'OK', description: 'Estoque para 16 a 90 dias.', tone: 'success' },
  excesso: {
    label: 'Excesso',
    description: 'Estoque para mais de 90 dias ou sem venda.',
    tone: 'info',
  },
};
