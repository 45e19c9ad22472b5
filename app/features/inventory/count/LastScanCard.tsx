/*
 * Shows the latest scan with a button to undo it, and a waiting note while a code is being
 * counted. Both come from the counting store, so they change without the parent rendering again.
 * With neither to show, the wrapper is empty and hidden.
 */
import { formatQuantity } from '@torvi/contracts';
import { Button, Card, IconButton, Spinner, Thumbnail, useIsDesktop } from '@torvi/ui';
import { useStore } from 'zustand';
import { usePermission } from '#core/session/usePermission.ts';
import Undo from '~icons/ph/arrow-counter-clockwise';
import Check from '~icons/ph/check-bold';
import { CountDifference } from './CountDifference.tsx';
import { LineName } from './CountRow.tsx';
import { type Counting, type LastScan, shownLine } from './counting.ts';

export function LastScanCard({ counting }: { counting: Counting }) {
  // One selector per value: a single selector that returned both in a new object would look
  // changed after each store update.
  const lastScan = useStore(counting.store, (state) => state.lastScan);
  const reading = useStore(counting.store, (state) => state.reading);
  return (
    <div role="status" className="grid gap-2 empty:hidden">
      {reading && (
        <p className="flex animate-appear items-center gap-2 px-1 text-label text-ink-2">
          <Spinner /> Lido {reading}, contando…
        </p>
      )}
      {lastScan && <ScannedLine key={lastScan.seq} scan={lastScan} counting={counting} />}
    </div>
  );
}

/**
 * Mounted anew for each scan through its `key`, so the entrance and the flash play again even if
 * the same product is scanned twice.
 */
function ScannedLine({ scan, counting }: { scan: LastScan; counting: Counting }) {
  const isDesktop = useIsDesktop();
  const canViewCost = usePermission('products.view_cost');
  // The scan carries its own copy of the item. Merging in the store's entry for that line keeps
  // the card in step with quantities typed in the list afterwards.
  const line = shownLine(
    scan.item,
    useStore(counting.store, ({ lines }) => lines[scan.item.id]),
  );
  // A null `countedQty` appears as 0 here, unlike the dash in the rows. `undoLastScan` is handed
  // over as a bare function, so it must work without `this` and ignore the click event it
  // receives.
  return (
    <Card className="relative isolate flex animate-rise items-center gap-3 overflow-hidden p-3 [--rise-from:-6px]">
      <span
        aria-hidden="true"
        className="absolute inset-0 -z-1 animate-flash bg-success-soft [--flash-to:0.35] motion-reduce:hidden"
      />
      <span className="relative shrink-0">
        <Thumbnail name={line.productName} src={line.thumbUrl} size={44} />
        <span className="absolute -right-1 -bottom-1 grid size-5 place-items-center rounded-full bg-success text-bg">
          <Check aria-hidden="true" className="size-3" />
        </span>
      </span>
      <div className="min-w-0 grow">
        <p className="wrap-anywhere">
          <LineName line={line} />
        </p>
        <p className="text-label text-ink-2">
          Contadas <strong className="text-ink">{formatQuantity(line.countedQty ?? 0)}</strong> ·
          sistema {formatQuantity(line.systemQty)}
          <span className="max-sm:hidden"> · </span>
          <span className="max-sm:block">
            <CountDifference line={line} canViewCost={canViewCost} />
          </span>
        </p>
      </div>
      {isDesktop ? (
        <Button variant="ghost" size="sm" leftIcon={<Undo />} onClick={counting.undoLastScan}>
          Desfazer
        </Button>
      ) : (
        <IconButton aria-label="Desfazer a última leitura" onClick={counting.undoLastScan}>
          <Undo />
        </IconButton>
      )}
    </Card>
  );
}
