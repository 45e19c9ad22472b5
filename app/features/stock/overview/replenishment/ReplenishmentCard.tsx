/*
 * Shows the stock coverage report as a list with tabs, from which users with the permission can
 * pick items to buy. The report arrives from the parent as `q`. If it lacks items of the chosen
 * status, a second read for that status alone supplies the rows. The items of the read in use go
 * to useBuyList, whose result is shared by the rows and the buy bar. Changed settings go up
 * through `setParams` and come back as `params`.
 */
import {
  type CoverageStatus,
  coverageStatuses,
  coverageStatusMeta,
  type DayKey,
  formatInteger,
  type StockCoverageItem,
  type StockCoverageParams,
} from '@torvi/contracts';
import {
  Button,
  Card,
  CardHeader,
  EmptyState,
  IconButton,
  ListSkeleton,
  PillTabs,
  useIsDesktop,
} from '@torvi/ui';
import { useState } from 'react';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import CheckCircle from '~icons/ph/check-circle-fill';
import Sliders from '~icons/ph/sliders-horizontal';
import { useStockCoverage } from '../../api/stock.ts';
import {
  forecastSettingsText,
  isSuggested,
  keyOfItem,
  truncatedStatus,
} from '../../shared/suggestions.ts';
import { type BuyList, useBuyList } from '../../shared/useBuyList.ts';
import { BuyBar } from './BuyBar.tsx';
import { CoverageParamsSheet } from './CoverageParamsSheet.tsx';
import { CoverageRow } from './CoverageRow.tsx';

/**
 * 'repor' isn't a status. It gathers whatever has a suggested quantity above zero, so an item can
 * appear there and under its status too.
 */
type Tab = 'repor' | CoverageStatus;
/**
 * Used for the first batch, for each further step and for the number of skeleton rows.
 */
const rowsAtOnce = 30;

interface ReplenishmentCardProps {
  todayKey: DayKey;
  /**
   * Still supplies the numbers on the tabs when the second read fills the list.
   */
  q: ReturnType<typeof useStockCoverage>;
  params: StockCoverageParams;
  setParams: (params: StockCoverageParams) => void;
}

/** Lists the items that should be bought again. The user can pick some and start a purchase of them. */
export function ReplenishmentCard({ todayKey, q, params, setParams }: ReplenishmentCardProps) {
  const isDesktop = useIsDesktop();
  // Without it the list can still be read, but checkboxes, selection buttons and the buy bar are
  // missing.
  const buys = usePermission('purchases.manage');
  const [tab, setTab] = useState<Tab>('repor');
  const [isAdjusting, setAdjusting] = useState(false);
  // Undefined on the 'repor' tab, before the report has loaded, and when the report holds every
  // item of the status. If it counts 500 items of a status but contains only 200, this is that
  // status.
  const cut = q.data && truncatedStatus(q.data, tab);
  // Called on each render as hooks must be, with the second argument telling whether the read is
  // needed. The 30 days have to match those in the subtitle below.
  const ofStatus = useStockCoverage({ days: 30, ...params, status: cut }, cut !== undefined);
  const read = cut ? ofStatus : q;
  const items = read.data?.items ?? [];
  // Gets all items of the read, before the tab filters them.
  const list = useBuyList(items);

  const rows = items.filter((item) => (tab === 'repor' ? isSuggested(item) : item.status === tab));
  // Empty without the permission, which hides both selection buttons. It covers all matching rows
  // of the open tab, also those not yet on screen: with 80 suggested and 30 shown, the buttons
  // pass on 80.
  const suggested = buys ? rows.filter(isSuggested) : [];
  // The counts stay undefined until the report is there; after that a status missing from it
  // counts as 0. `as const` keeps 'repor' a literal, so that the values fit Tab.
  const tabs = [
    { value: 'repor', label: 'Precisa repor', count: q.data?.suggestedCount },
    ...coverageStatuses.map((status) => ({
      value: status,
      label: coverageStatusMeta[status].label,
      count: q.data && (q.data.counts[status] ?? 0),
    })),
  ] as const;

  // The key on Rows makes it mount again for each tab, so a list that was extended starts at 30
  // rows again. The buy bar gets the refetch of the read in use, so that it renews the items on
  // screen and not the other report.
  return (
    <div>
      <Card className="max-lg:rounded-none max-lg:border-x-0">
        <CardHeader
          title="Reposição"
          subtitle={forecastSettingsText(30, params)}
          action={
            <>
              {isDesktop && suggested.length > 0 && (
                <Button size="sm" variant="ghost" onClick={() => list.pickOnly(suggested)}>
                  Selecionar sugeridos
                </Button>
              )}
              <IconButton
                variant="ghost"
                aria-label="Ajustar prazo e cobertura"
                onClick={() => setAdjusting(true)}
              >
                <Sliders />
              </IconButton>
            </>
          }
        />
        <PillTabs
          aria-label="Situação do estoque"
          value={tab}
          onChange={setTab}
          items={tabs}
          className="mt-2.5 mb-2 px-4 sm:px-5"
        />
        {!isDesktop && suggested.length > 0 && list.chosen.length === 0 && (
          <Button
            variant="link"
            className="mx-4 mb-3 text-label"
            onClick={() => list.pickOnly(suggested)}
          >
            Selecionar os sugeridos para uma compra
          </Button>
        )}
        <ReadRecord
          flush
          read={read}
          title="Não foi possível calcular a cobertura"
          skeleton={
            <ListSkeleton
              rows={rowsAtOnce}
              rowClassName="max-lg:min-h-20"
              label="Calculando a cobertura"
            />
          }
        >
          {({ counts, suggestedCount }) =>
            rows.length > 0 ? (
              <Rows
                key={tab}
                rows={rows}
                total={tab === 'repor' ? suggestedCount : counts[tab]}
                list={buys ? list : null}
                today={todayKey}
              />
            ) : (
              <NothingHere tab={tab} />
            )
          }
        </ReadRecord>
        <CoverageParamsSheet
          open={isAdjusting}
          onOpenChange={setAdjusting}
          params={params}
          onSave={setParams}
        />
      </Card>
      {buys && list.chosen.length > 0 && (
        <BuyBar list={list} forecast={{ planning: params, refetch: read.refetch }} />
      )}
    </div>
  );
}

interface RowsProps {
  /** Items to show, the most urgent first. */
  rows: readonly StockCoverageItem[];
  /**
   * The number in the whole report, which can exceed the rows that were loaded.
   */
  total: number;
  /** Null: the user may not create purchases. */
  list: BuyList | null;
  today: DayKey;
}

function Rows({ rows, total, list, today }: RowsProps) {
  const [shown, setShown] = useState(rowsAtOnce);
  // Size of the next step: with 70 rows it is 30, then 10, then 0. For a list shorter than one
  // batch it is negative, so the checks below compare with zero.
  const more = Math.min(rowsAtOnce, rows.length - shown);
  // The closing remark waits until all loaded rows are shown, and appears only if the report
  // counts more than were loaded. Until then the button takes its place.
  return (
    <>
      <ul className="border-t border-line">
        {rows.slice(0, shown).map((item) => (
          <CoverageRow key={keyOfItem(item)} item={item} list={list} today={today} />
        ))}
      </ul>
      {more > 0 && (
        <div className="border-t border-line py-3 text-center">
          <Button variant="link" className="text-label" onClick={() => setShown(shown + more)}>
            Ver mais {more} de {formatInteger(total)}
          </Button>
        </div>
      )}
      {more <= 0 && rows.length < total && (
        <p className="border-t border-line px-4 py-3 text-caption text-ink-3 sm:px-5">
          A lista mostra as {formatInteger(rows.length)} que acabam primeiro.
        </p>
      )}
    </>
  );
}

function NothingHere({ tab }: { tab: Tab }) {
  // Null for 'repor', which has no entry among the statuses; title and description then fall back
  // to fixed texts.
  const meta = tab === 'repor' ? null : coverageStatusMeta[tab];
  return (
    <EmptyState
      compact
      icon={<CheckCircle className="text-success" />}
      title={meta ? `Nenhuma peça em "${meta.label}"` : 'Nada para repor agora'}
      description={
        meta?.description ??
        'O estoque cobre o prazo do fornecedor e os dias escolhidos no ritmo atual de vendas.'
      }
    />
  );
}
