import { cx, scrollBehavior } from '@torvi/ui';
import type { MouseEvent } from 'react';
import type { LegalSection } from './documents.ts';

interface SectionNavProps {
  sections: readonly LegalSection[];
  /** Id of the section that the user is reading. */
  inView: string | undefined;
  /** Called with the chosen section. Absent: the page scrolls to the section. */
  onPick?: (id: string) => void;
}

export function SectionNav({ sections, inView, onPick = goToSection }: SectionNavProps) {
  function pick(event: MouseEvent, id: string) {
    const opensElsewhere = event.ctrlKey || event.metaKey || event.shiftKey;
    if (opensElsewhere || !document.getElementById(id)) return;
    event.preventDefault();
    onPick(id);
  }

  return (
    <ol className="grid gap-0.5">
      {sections.map(({ id, title }, at) => {
        const isInView = id === inView;
        return (
          <li key={id}>
            <a
              href={`#${id}`}
              aria-current={isInView ? 'location' : undefined}
              onClick={(event) => pick(event, id)}
              className={cx(
                'flex min-h-11 items-center gap-2 rounded-md px-3 py-1.5 text-label transition-colors duration-fast hover:bg-surface-2 lg:min-h-9',
                isInView ? 'chosen-text bg-surface-2' : 'text-ink-2',
              )}
            >
              <span
                className={cx(
                  'w-6 shrink-0 tabular-nums',
                  isInView ? 'text-primary-strong' : 'text-ink-3',
                )}
              >
                {at + 1}.
              </span>
              {title}
            </a>
          </li>
        );
      })}
    </ol>
  );
}

/** Returns the id of a section's heading, which receives the focus. */
export const headingIdOf = (id: string) => `${id}-titulo`;

/**
 * Scrolls to a section and adds it to the URL. The history gets no new entry, so that the back button leaves the
 * document.
 */
export function goToSection(id: string) {
  document.getElementById(id)?.scrollIntoView({ behavior: scrollBehavior(), block: 'start' });
  history.replaceState(history.state, '', `#${id}`);
  document.getElementById(headingIdOf(id))?.focus({ preventScroll: true });
}
