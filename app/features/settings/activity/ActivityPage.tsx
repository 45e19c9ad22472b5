/*
 * Shows the store's activity log with search, filters and a sheet for single entries. The page
 * checks the permission and only then mounts the feed, which holds the search text and the
 * filters. Both are turned into one query, whose loaded entries are grouped by day for display.
 * The filter fields on wide screens and the filter sheet on narrow ones edit the same state, so a
 * choice survives a change of layout.
 */
import { type AuditEntry, countLabel, formatInteger, joined } from '@torvi/contracts';
import {
  Button,
  Card,
  EmptyState,
  IlloChecklist,
  SearchInput,
  ToolbarButton,
  useDebouncedValue,
  useIsDesktop,
} from '@torvi/ui';
import { useState } from 'react';
import { ReadList } from '#core/page/ReadList.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useToday } from '#core/session/useToday.ts';
import { SettingsPageLayout } from '#core/settings/SettingsPageLayout.tsx';
import Funnel from '~icons/ph/funnel';
import { useActivityLog } from '../api/audit.ts';
import { ActivityRow } from './ActivityRow.tsx';
import { ActivitySheet } from './ActivitySheet.tsx';
import { dayHeading, groupByDay } from './entryTexts.ts';
import { FilterFields } from './FilterFields.tsx';
import { FilterSheet } from './FilterSheet.tsx';
import { activityPeriods, countFilters, startOfPeriod, usualFilters } from './filters.ts';

export function ActivityPage() {
  // The check stands outside the feed because hooks can't be called conditionally: without the
  // permission, the feed isn't mounted and its log query never starts.
  const canView = usePermission('audit.view');
  return (
    <SettingsPageLayout
      title="Registro de atividades"
      width="lg"
      description={
        canView &&
        'Quem fez o quê na loja, quando e de onde, com o que mudou. Os registros não podem ser apagados.'
      }
    >
      {canView ? (
        <ActivityFeed />
      ) : (
        <EmptyState
          illustration={<IlloChecklist />}
          title="Sem acesso"
          description="Peça ao responsável pela loja a permissão “Ver registro de atividades”."
        />
      )}
    </SettingsPageLayout>
  );
}

function ActivityFeed() {
  // Both the start of the period and the day headings use the store's timezone, not that of the
  // browser, so the filter and the groups agree on where a day begins.
  const { timezone } = useMe().company;
  const isDesktop = useIsDesktop();
  const [text, setText] = useState('');
  // The field shows the raw text at once, while the query follows only after typing pauses. Since
  // the text is trimmed first, adding a space at the end doesn't cause another search.
  const search = useDebouncedValue(text.trim(), 350);
  const [filters, setFilters] = useState(usualFilters);
  // Only matters on narrow screens: the sheet opens if this is set and the layout isn't the
  // desktop one.
  const [isFiltering, setFiltering] = useState(false);

  // The log isn't asked for a period by name. The period is taken out here and replaced by its
  // first moment, while the other filters are passed on as they are.
  const { period, ...choice } = filters;
  // Counted in days of the store: "7d" on 2025-03-10 in São Paulo starts at 2025-03-04T03:00Z,
  // which is midnight there.
  const from = startOfPeriod(period, useToday(), timezone);
  const list = useActivityLog({ q: search, from, ...choice });
  // Taken from the first page. Later pages also count entries that were added after the first page was loaded, which
  // this list doesn't show.
  const total = list.data?.pages[0]?.total;
  // Drives the badge on the filter button, the line with the total and the reset link, and the
  // wording of the empty state. The search text isn't part of it.
  const filterCount = countFilters(filters);

  return (
    <>
      <div className="flex gap-2">
        <SearchInput
          aria-label="Buscar atividades"
          placeholder="Buscar por pessoa, ação ou detalhe"
          value={text}
          onChange={setText}
          className="grow"
        />
        {!isDesktop && (
          <ToolbarButton
            icon={<Funnel />}
            label="Filtros"
            badge={filterCount}
            onClick={() => setFiltering(true)}
          />
        )}
      </div>
      {isDesktop && <FilterFields value={filters} onChange={setFilters} />}
      {filterCount > 0 && (
        <p className="flex min-h-6 items-center justify-between gap-4 text-label text-ink-2">
          <span>{total !== undefined && countLabel(total, 'registro', 'registros')}</span>
          <Button variant="link" onClick={() => setFilters(usualFilters)}>
            Limpar filtros
          </Button>
        </p>
      )}
      <ReadList
        list={list}
        what="as atividades"
        pagesByButton
        empty={
          <EmptyState
            compact
            illustration={<IlloChecklist />}
            title="Nada encontrado"
            description={
              search || filterCount > 0
                ? joined(' ', [
                    'Tente mudar a busca ou os filtros.',
                    // On phones, the period filter isn't visible, so the text says which period was searched.
                    period !== 'all' && `Procuramos só em “${activityPeriods[period].label}”.`,
                  ])
                : 'As atividades da loja vão aparecer aqui.'
            }
          />
        }
      >
        {(entries) => (
          <>
            <Days entries={entries} timezone={timezone} />
            <p className="mt-4 text-center text-caption text-ink-3">
              Mostrando {formatInteger(entries.length)} de {formatInteger(total ?? 0)}
            </p>
          </>
        )}
      </ReadList>
      <FilterSheet
        open={isFiltering && !isDesktop}
        onOpenChange={setFiltering}
        value={filters}
        onChange={setFilters}
      />
    </>
  );
}

/**
 * All rows share one sheet, which is filled with the entry that was opened last.
 */
function Days({ entries, timezone }: { entries: readonly AuditEntry[]; timezone: string }) {
  // Kept apart from the open flag: closing only clears the flag, so the sheet still has its entry
  // to show while it closes. Until a first entry is opened, no sheet is rendered at all.
  const [shown, setShown] = useState<AuditEntry>();
  const [isOpen, setOpen] = useState(false);

  function open(entry: AuditEntry) {
    setShown(entry);
    setOpen(true);
  }

  return (
    <div className="grid grid-cols-1 gap-5">
      {groupByDay(entries, timezone).map(({ day, entries: ofDay }) => {
        // The heading also names the section for screen readers. The day itself serves as the key,
        // because the heading's wording can change, for example from "Hoje" to "Ontem".
        const heading = dayHeading(day, timezone);
        return (
          <section key={day} aria-label={heading} className="grid grid-cols-1 gap-2">
            <h2 className="font-semibold">{heading}</h2>
            <Card>
              <ul className="divide-y divide-line">
                {ofDay.map((entry) => (
                  <li key={entry.id}>
                    <ActivityRow entry={entry} timezone={timezone} onOpen={() => open(entry)} />
                  </li>
                ))}
              </ul>
            </Card>
          </section>
        );
      })}
      {shown && (
        <ActivitySheet entry={shown} timezone={timezone} open={isOpen} onOpenChange={setOpen} />
      )}
    </div>
  );
}
