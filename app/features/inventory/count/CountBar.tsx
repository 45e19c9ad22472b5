import { useQueryClient } from '@tanstack/react-query';
import { formatQuantity, type InventoryCountDetail } from '@torvi/contracts';
import { BottomBar, Button, cx, lateSheet, ProgressBar, toast, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { formatSignedMoney, formatSignedQty } from '#core/stock/texts.ts';
import { type ReadProgress, refreshCount } from '../api/count.ts';
import type { Counting } from './counting.ts';

const ApplyCount = lateSheet(async () => (await import('./ApplyCount.tsx')).ApplyCount);

interface CountBarProps {
  count: InventoryCountDetail;
  counting: Counting;
}

/** Shows progress and total difference of the stock count, with the button that applies the count. */
export function CountBar({ count, counting }: CountBarProps) {
  const { countedItems, itemsTotal, netUnits, netCostCents } = count.summary;
  const isDesktop = useIsDesktop();
  const canViewCost = usePermission('products.view_cost');
  const client = useQueryClient();
  /** Counted lines when the user asked to apply the count. Null: the question is closed. */
  const [readProgress, setReadProgress] = useState<ReadProgress | null>(null);
  const [isChecking, setChecking] = useState(false);

  async function ask() {
    setChecking(true);
    try {
      // The confirmation has to show everything counted so far, on this device and by other users.
      if (!(await counting.flush())) return;
      const { summary } = await refreshCount(client, count.id);
      const progress = counting.noteProgress(summary.countedItems);
      setReadProgress(() => progress);
    } catch (failure) {
      toast.error(errorMessage(failure));
    } finally {
      setChecking(false);
    }
  }

  return (
    <>
      <BottomBar variant="dark">
        <div className="min-w-0 grow sm:max-w-60">
          <p className="mb-1.5 text-label whitespace-nowrap">
            <strong className="font-figures text-title font-semibold tabular-nums">
              {formatQuantity(countedItems)}
            </strong>
            <span className="text-on-dark-2">
              {' '}
              de {formatQuantity(itemsTotal)}{' '}
              <span className="text-caption narrow:hidden">contados</span>
            </span>
          </p>
          <ProgressBar size="sm" tone="accent" value={countedItems} max={itemsTotal || 1} />
        </div>
        <p className="ml-auto text-right text-label whitespace-nowrap">
          <span className="block text-caption text-on-dark-2">Diferença</span>
          <span
            className={cx(
              'font-semibold tabular-nums',
              netUnits < 0 && 'text-danger',
              netUnits > 0 && 'text-info',
            )}
          >
            {formatSignedQty(netUnits)} {Math.abs(netUnits) === 1 ? 'peça' : 'peças'}
            {canViewCost && netCostCents !== 0 && (
              <span className="max-lg:hidden">{` · ${formatSignedMoney(netCostCents)}`}</span>
            )}
          </span>
        </p>
        {count.status === 'open' && (
          <Button
            variant="accent"
            size="lg"
            disabled={countedItems === 0}
            loading={isChecking}
            onClick={() => void ask()}
          >
            {isDesktop ? 'Aplicar ajustes' : 'Aplicar'}
          </Button>
        )}
      </BottomBar>
      <ApplyCount
        open={readProgress !== null}
        onOpenChange={() => setReadProgress(null)}
        readProgress={readProgress}
        count={count}
        counting={counting}
      />
    </>
  );
}
