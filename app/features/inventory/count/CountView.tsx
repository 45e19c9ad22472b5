/*
 * Lays out the page of one stock count and switches its upper part on whether the count is still
 * open. One counting object is shared by the scan card, the last scan, the lines, the menu and the
 * bar, so what one of them counts reaches the others. The text of the scan field and the chosen
 * tab are held here and passed down to the list of lines.
 */
import {
  formatDateTime,
  type InventoryCountDetail,
  type InventoryItemsFilter,
} from '@torvi/contracts';
import { BottomSpacer, Notice, PillTabs, useDebouncedValue, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { inventoryCountTitle } from '#core/stock/texts.ts';
import { CountActionsMenu } from './CountActionsMenu.tsx';
import { CountBar } from './CountBar.tsx';
import { CountLines } from './CountLines.tsx';
import { LastScanCard } from './LastScanCard.tsx';
import { ScanCard } from './ScanCard.tsx';
import { useCounting } from './useCounting.ts';

export function CountView({ count }: { count: InventoryCountDetail }) {
  'use memo';
  const { id, name, number, status, summary } = count;
  const isDesktop = useIsDesktop();
  const back = useBackTarget(paths.stockCounts);
  const counting = useCounting(count);
  const [filter, setFilter] = useState<InventoryItemsFilter>('all');
  // Follows each key typed in the scan field. `CountLines` gets it only after 400 ms without a
  // change, so a quick run of keys changes its search once.
  const [search, setSearch] = useState('');
  const isOpen = status === 'open';

  // The numbers on the tabs come from the summary of the count, so they don't depend on the search
  // or on how many lines are loaded.
  return (
    <PageScaffold
      title={name}
      subtitle={isDesktop ? undefined : inventoryCountTitle(number)}
      back={back}
      width="lg"
      actions={isOpen && <CountActionsMenu count={count} counting={counting} />}
    >
      <div className="grid grid-cols-1 gap-4">
        {isOpen ? (
          <>
            <ScanCard counting={counting} onSearch={setSearch} />
            <LastScanCard counting={counting} />
          </>
        ) : (
          <OutcomeNotice count={count} />
        )}
        <PillTabs
          aria-label="Itens da contagem"
          value={filter}
          onChange={setFilter}
          items={[
            { value: 'all', label: 'Todos', count: summary.itemsTotal },
            { value: 'pending', label: 'Faltam', count: summary.pendingItems },
            { value: 'counted', label: 'Contados', count: summary.countedItems },
            { value: 'diff', label: 'Com diferença', count: summary.itemsWithDifference },
          ]}
        />
        <CountLines
          id={id}
          counting={counting}
          isOpen={isOpen}
          filter={filter}
          search={useDebouncedValue(search, 400)}
        />
      </div>
      <BottomSpacer size="lg" />
      <CountBar count={count} counting={counting} />
    </PageScaffold>
  );
}

/** Shows when and by whom the stock count was applied, or that it was cancelled. */
function OutcomeNotice({ count }: { count: InventoryCountDetail }) {
  // Formats the date in the company's time zone rather than the browser's, so that users elsewhere
  // read the same time.
  const { timezone } = useMe().company;
  const { status, appliedAt, appliedByName } = count;
  // Any status other than `applied` is reported as cancelled. The caller therefore has to keep
  // open counts away from this notice.
  const isApplied = status === 'applied';
  // Both parts begin with a space and may be empty, so the sentence still reads well as
  // "Aplicada." if neither is known.
  const when = appliedAt ? ` em ${formatDateTime(appliedAt, timezone)}` : '';
  const who = appliedByName ? ` por ${appliedByName}` : '';
  return (
    <Notice tone={isApplied ? 'success' : 'neutral'}>
      {isApplied
        ? `Aplicada${when}${who}. Os ajustes já estão no estoque.`
        : 'Cancelada. Nada mudou no estoque.'}
    </Notice>
  );
}
