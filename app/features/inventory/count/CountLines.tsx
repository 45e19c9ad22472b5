import type { InventoryItemsFilter } from '@torvi/contracts';
import { countLabel } from '@torvi/contracts';
import { Card, EmptyState, useIsDesktop } from '@torvi/ui';
import type { KeyboardEvent } from 'react';
import { ReadList } from '#core/page/ReadList.tsx';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { type CountLine, useCountLines } from '../api/count.ts';
import { CountRow, CountTableRow } from './CountRow.tsx';
import type { Counting } from './counting.ts';
import { nextLinesPage } from './nextLinesPage.ts';

interface CountLinesProps {
  id: string;
  counting: Counting;
  isOpen: boolean;
  filter: InventoryItemsFilter;
  search: string;
}

export function CountLines({ id, counting, isOpen, filter, search }: CountLinesProps) {
  'use memo';
  const isDesktop = useIsDesktop();
  const canViewCost = usePermission('products.view_cost');
  const list = useCountLines(id, {
    filter,
    q: search,
    next: (pages) =>
      nextLinesPage(filter, pages, { lastAt: counting.lastAnswerAt(), now: counting.confirmed }),
  });
  const total = list.data?.total ?? 0;
  useAnnounceResultCount(
    `${filter} ${search}`,
    list.isPlaceholderData ? undefined : list.data?.total,
    list.data?.isSimilar,
  );
  const row = { counting, isOpen, canViewCost };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only helps the fields inside.
    <div onKeyDown={moveBetweenLines}>
      <ReadList list={list} what="os itens" empty={<NoLines filter={filter} search={search} />}>
        {(lines) =>
          isDesktop ? (
            <CountTable lines={lines} {...row} />
          ) : (
            <Card>
              <RowBlocks rows={lines} as="ul" rowHeight={117}>
                {(line) => <CountRow key={line.id} line={line} {...row} />}
              </RowBlocks>
            </Card>
          )
        }
      </ReadList>
      {!list.hasNextPage && total > 20 && (
        <p className="pt-4 text-center text-caption text-ink-3">
          {countLabel(total, 'item', 'itens')}
        </p>
      )}
    </div>
  );
}

interface CountTableProps {
  lines: readonly CountLine[];
  counting: Counting;
  isOpen: boolean;
  canViewCost: boolean;
}

function CountTable({ lines, ...row }: CountTableProps) {
  return (
    <Card>
      <table className="w-full table-fixed">
        <thead className="text-caption text-ink-3">
          <tr className="text-left [&>th]:px-2 [&>th]:py-3 [&>th]:font-medium [&>th]:first:pl-4 [&>th]:last:pr-4">
            <th>Item</th>
            <th className="w-28 text-right">Sistema</th>
            <th className="w-40 text-center">Contado</th>
            <th className="w-40 text-right xl:w-52">Diferença</th>
          </tr>
        </thead>
        <RowBlocks rows={lines} as="tbody" rowHeight={61}>
          {(line) => <CountTableRow key={line.id} line={line} {...row} />}
        </RowBlocks>
      </table>
    </Card>
  );
}

function NoLines({ filter, search }: Pick<CountLinesProps, 'filter' | 'search'>) {
  if (search) {
    return (
      <EmptyState
        compact
        title="Nenhum item encontrado"
        description={`Nada com “${search}” nesta contagem.`}
      />
    );
  }
  if (filter === 'pending') {
    return (
      <EmptyState
        compact
        title="Tudo contado"
        description="Todos os itens já têm quantidade. Confira as diferenças e aplique."
      />
    );
  }
  return (
    <EmptyState compact title={filter === 'diff' ? 'Nenhuma diferença' : 'Nenhum item aqui'} />
  );
}

/** Moves the focus between the quantity fields with Enter and the arrow keys, for counting by keyboard. */
function moveBetweenLines(event: KeyboardEvent<HTMLElement>) {
  const { key, target, currentTarget: list } = event;
  const isBack = key === 'ArrowUp' || (key === 'Enter' && event.shiftKey);
  if (!isBack && key !== 'Enter' && key !== 'ArrowDown') return;
  if (!(target instanceof HTMLInputElement) || event.nativeEvent.isComposing) return;
  const fields = [...list.querySelectorAll<HTMLInputElement>('input[data-line]')];
  const next = fields[fields.indexOf(target) + (isBack ? -1 : 1)];
  event.preventDefault();
  next?.focus();
}
