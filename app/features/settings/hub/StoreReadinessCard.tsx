import { cx, Highlight, ProgressRing } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { SetupStepLink } from '../shared/SetupStepLink.tsx';
import { storeReadinessItems } from './storeReadiness.ts';

/** Shows the setup steps of a new store. Hidden once all of them are done. */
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
      {/* Each cell has a top and a left border, moved outwards by one pixel. The card hides those at its own edges,
          so lines appear only between cells. */}
      <ol className="grid grid-cols-1 sm:grid-cols-6">
        {todo.map((item, index) => (
          <Cell key={item.key} width={widthOf(index, todo.length, 2)}>
            <SetupStepLink step={item} />
          </Cell>
        ))}
        {done.map((item, index) => (
          <Cell key={item.key} width={widthOf(index, done.length, done.length === 3 ? 3 : 2)}>
            <SetupStepLink step={item} />
          </Cell>
        ))}
      </ol>
    </section>
  );
}

const widths = { half: 'sm:col-span-3', third: 'sm:col-span-2', full: 'sm:col-span-6' };

/** Returns the width of a cell. A cell that is alone in the last row takes the whole row. */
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
