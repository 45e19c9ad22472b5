import type { AnalysisInfo } from '@torvi/contracts';
import { Button, cx, Tooltip } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useNow } from '#core/browser/useNow.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import ArrowsClockwise from '~icons/ph/arrows-clockwise';
import Clock from '~icons/ph/clock';
import { useRecalculation } from '../api/refresh.ts';
import { updatedAtText } from './updatedAtText.ts';

interface AnalysisToolbarProps {
  /**
   * Analysis whose time of calculation is shown. `source` is absent if the server calculated the analysis for this
   * request.
   */
  info: (Pick<AnalysisInfo, 'generatedAt'> & { source?: string }) | undefined;
  /** Controls of the analysis, such as the period. */
  children?: ReactNode;
}

/** Shows when the analysis was calculated, and a button to recalculate it. */
export function AnalysisToolbar({ info, children }: AnalysisToolbarProps) {
  const { timezone } = useMe().company;
  const now = useNow();
  const updated = info && updatedAtText(info, timezone, now);
  return (
    <div className="flex flex-wrap items-center justify-between gap-x-4 gap-y-3">
      {children}
      <div className="flex items-center gap-3 max-sm:order-first max-sm:w-full max-sm:justify-between sm:ml-auto">
        <p className="flex items-center gap-1.5 text-caption text-ink-3">
          {updated && (
            <>
              <Clock aria-hidden="true" className="size-4" /> {updated}
            </>
          )}
        </p>
        <RecalculateButton />
      </div>
    </div>
  );
}

function RecalculateButton() {
  const { recalculate, isRunning, waitSeconds } = useRecalculation();
  return (
    <Tooltip content="Refaz a matriz, os pares e o estoque com as vendas de agora. Pode ser usado a cada 2 minutos.">
      <Button
        variant="outline"
        size="sm"
        disabled={isRunning || waitSeconds > 0}
        aria-busy={isRunning}
        onClick={recalculate}
        className="tabular-nums"
        leftIcon={<ArrowsClockwise className={cx(isRunning && 'motion-safe:animate-spin')} />}
      >
        {isRunning
          ? 'Recalculando...'
          : waitSeconds > 0
            ? `Recalcular em ${countdown(waitSeconds)}`
            : 'Recalcular'}
      </Button>
    </Tooltip>
  );
}

/** Formats seconds as minutes and seconds: 75 → "1:15". */
const countdown = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
