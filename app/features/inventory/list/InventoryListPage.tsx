/*
 * Shows the stock counts as a grid of cards, filtered by status, and opens the sheet that starts a
 * new one. The status is kept in the `situacao` search parameter: a pill writes it, and
 * `InventoryList` reads it back on the next render to choose what to load. As long as there are no
 * counts at all, an introduction replaces both the pills and the grid. The buttons in the header
 * and in the introduction open the same sheet through `isAdding`.
 */
import { Button, EmptyState, IlloCreditBook, lateSheet, PagePills, Skeleton } from '@torvi/ui';
import { useState } from 'react';
import { useSearchParams } from 'react-router';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import { StockPageGuard } from '#core/page/StockPageGuard.tsx';
import { useToday } from '#core/session/useToday.ts';
import { useCategories } from '#features/products/api/categories.ts';
import Plus from '~icons/ph/plus-bold';
import { useInventoryList } from '../api/counts.ts';
import { CountCard } from './CountCard.tsx';
import { countNameOn } from './countTexts.ts';

/**
 * The dynamic import lets the form and its product picker stay out of the code that the list
 * itself needs.
 */
const NewCountSheet = lateSheet(async () => (await import('./NewCountSheet.tsx')).NewCountSheet);

/**
 * Each `value` is both what the address holds and what `useInventoryList` receives. "Todas" has to
 * stay first, because the first tab is the fallback.
 */
const statusTabs = [
  { value: 'all', label: 'Todas' },
  { value: 'open', label: 'Em contagem' },
  { value: 'applied', label: 'Aplicadas' },
  { value: 'canceled', label: 'Canceladas' },
] as const;

/**
 * `InventoryList` is a component of its own so that its hooks, and the requests they make, run
 * only once the guard renders its children.
 */
export function InventoryListPage() {
  return (
    <StockPageGuard title="Inventário" perm="inventory.manage">
      <InventoryList />
    </StockPageGuard>
  );
}

function InventoryList() {
  const [params, setParams] = useSearchParams();
  // A missing or unknown parameter falls back to the first tab: `?situacao=open` selects "Em
  // contagem", `?situacao=abc` selects "Todas".
  const tab = statusTabs.find(({ value }) => value === params.get('situacao')) ?? statusTabs[0];
  const list = useInventoryList(tab.value);
  const categories = useCategories().data ?? [];
  const today = useToday();
  const [isAdding, setAdding] = useState(false);
  // True only if the unfiltered list is known to be empty. During the first load `data` is
  // undefined, so the pills stay. Placeholder data doesn't count, because it may belong to another
  // tab: an empty "Canceladas" says nothing about all counts.
  const isNew = tab.value === 'all' && list.data?.total === 0 && !list.isPlaceholderData;

  return (
    <PageScaffold
      title="Inventário"
      width="xl"
      actions={
        <HeaderAction
          showLabel
          label="Nova contagem"
          icon={<Plus />}
          onClick={() => setAdding(true)}
        />
      }
      header={
        !isNew && (
          <PagePills
            aria-label="Situação"
            value={tab.value}
            items={statusTabs}
            onChange={(next) =>
              setParams(next === 'all' ? {} : { situacao: next }, { replace: true })
            }
          />
        )
      }
    >
      {isNew ? (
        <EmptyState
          illustration={<IlloCreditBook />}
          title="Conte o estoque sem planilha"
          description="Abra uma contagem, leia o código de cada peça (ou digite as quantidades) e veja na hora o que falta e o que sobra. Os ajustes entram de uma vez."
          actions={
            <Button size="lg" leftIcon={<Plus />} onClick={() => setAdding(true)}>
              Nova contagem
            </Button>
          }
        />
      ) : (
        <ReadList
          list={list}
          what="as contagens"
          flush
          skeleton={<CardSkeletons />}
          empty={<EmptyState compact title={`Nenhuma contagem em "${tab.label}"`} />}
        >
          {(counts) => (
            <ul className={gridClasses}>
              {counts.map((count) => (
                <li key={count.id} className="grid grid-cols-1">
                  <CountCard count={count} categories={categories} today={today} />
                </li>
              ))}
            </ul>
          )}
        </ReadList>
      )}
      <NewCountSheet open={isAdding} onOpenChange={setAdding} defaultName={countNameOn(today)} />
    </PageScaffold>
  );
}

/**
 * Shared by the cards and their skeletons, so the columns don't shift when the list arrives.
 */
const gridClasses = 'grid grid-cols-1 gap-3 md:grid-cols-2 md:gap-4 2xl:grid-cols-3';

function CardSkeletons() {
  return (
    <div role="status" aria-label="Carregando" className={gridClasses}>
      {[1, 2, 3, 4].map((card) => (
        <Skeleton key={card} className="h-41 rounded-2xl" />
      ))}
    </div>
  );
}
