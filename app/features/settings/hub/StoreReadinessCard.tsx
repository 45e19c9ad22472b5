import { cx, Highlight, ProgressRing } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import CaretRight from '~icons/ph/caret-right-bold';
import CheckCircle from '~icons/ph/check-circle-fill';
import { type ReadinessItem, storeReadinessItems } from './storeReadiness.ts';

/** Leads a new store through what it still lacks, and leaves once nothing is. */
export function StoreReadinessCard() {
  const items = storeReadinessItems(useMe());
  const canManage = usePermission('settings.manage');
  const todo = items.filter((item) => !item.done);
  const done = items.filter((item) => item.done);
  if (!canManage || todo.length === 0) return null;

  return (
    <section
      data-theme="dark"
      aria-labelledby="store-readiness"
      className="grid grid-cols-1 overflow-clip rounded-3xl bg-dark ink-glow text-ink xl:grid-cols-[17rem_minmax(0,1fr)]"
    >
      <div className="flex items-center gap-4 p-4 xl:py-5 xl:pl-6">
        <ProgressRing
          value={done.length}
          max={items.length}
          size={64}
          tone="accent"
          label={`${done.length}/${items.length}`}
          aria-label={`${done.length} de ${items.length} itens prontos`}
        />
        <div>
          <h2 id="store-readiness" className="text-title font-semibold">
            Deixe sua loja <Highlight>pronta</Highlight>
          </h2>
          <p className="text-caption text-ink-2">
            {done.length} de {items.length} prontos.{' '}
            {todo.length === 1 ? 'Falta 1.' : `Faltam ${todo.length}.`}
          </p>
        </div>
      </div>
      {/* Each cell draws its line outside its left and top edge, where the panel cuts off the outermost. */}
      <ol className="grid grid-cols-1 sm:grid-cols-6">
        {todo.map((item, index) => (
          <Cell key={item.key} width={widthOf(index, todo.length, 2)}>
            <ToDo item={item} />
          </Cell>
        ))}
        {done.map((item, index) => (
          <Cell key={item.key} width={widthOf(index, done.length, done.length === 3 ? 3 : 2)}>
            <Done item={item} />
          </Cell>
        ))}
      </ol>
    </section>
  );
}

const widths = { half: 'sm:col-span-3', third: 'sm:col-span-2', full: 'sm:col-span-6' };

/** No line keeps a gap: a last cell that would stand alone takes all of it. */
function widthOf(index: number, count: number, perLine: 2 | 3): keyof typeof widths {
  const isAlone = index === count - 1 && index % perLine === 0;
  if (isAlone) return 'full';
  return perLine === 3 ? 'third' : 'half';
}

function Cell({ width, children }: { width: keyof typeof widths; children: ReactNode }) {
  return (
    <li className={cx('-mt-px -ml-px grid border-t border-l border-line', widths[width])}>
      {children}
    </li>
  );
}

const linkClasses =
  'flex items-center px-4 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2';

function ToDo({ item }: { item: ReadinessItem }) {
  return (
    <Link to={item.to} aria-label={item.title} className={cx(linkClasses, 'gap-3 py-3.5')}>
      <span className="size-5 shrink-0 rounded-full border-2 border-control" />
      <span className="min-w-0 grow">
        <span className="block font-semibold">{item.title}</span>
        <span className="block text-caption text-pretty text-ink-2">{item.description}</span>
      </span>
      <CaretRight aria-hidden="true" className="size-4 shrink-0 text-ink-2" />
    </Link>
  );
}

function Done({ item }: { item: ReadinessItem }) {
  return (
    <Link
      to={item.to}
      aria-label={`${item.title} (feito)`}
      className={cx(linkClasses, 'min-h-11 gap-2 py-2.5 text-caption text-ink-2')}
    >
      <CheckCircle aria-hidden="true" className="size-4.5 shrink-0 text-success" />
      <s>{item.title}</s>
    </Link>
  );
}
