import type { CoverageStatus } from '@torvi/contracts';
import type { BadgeTone } from '@torvi/ui';

export const coverageStatusStyles: Record<
  CoverageStatus,
  { hint: string; tone: BadgeTone; color: string }
> = {
  ruptura: { hint: 'Esgotado e vendendo', tone: 'danger-solid', color: 'var(--color-danger)' },
  critico: { hint: 'Acaba em até 7 dias', tone: 'danger', color: 'var(--color-chart-4)' },
  atencao: { hint: 'Acaba em até 15 dias', tone: 'warning', color: 'var(--color-chart-3)' },
  ok: { hint: 'De 16 a 90 dias', tone: 'success', color: 'var(--color-chart-2)' },
  excesso: {
    hint: 'Mais de 90 dias ou sem venda',
    tone: 'info',
    color: 'var(--color-chart-5)',
  },
};

/** Returns how many variants are sold out or will be within seven days. */
export const urgentCount = ({ ruptura, critico }: Readonly<Record<CoverageStatus, number>>) =>
  ruptura + critico;
