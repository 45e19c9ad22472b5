import { cx, SlidingHighlight } from '@torvi/ui';
import { useLayoutEffect, useRef } from 'react';
import { Link } from 'react-router';
import { useHeaderTone } from '#core/page/headerTone.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { type FinanceTab, financeTabs } from './financeTabs.ts';

const looks = {
  light: {
    bar: 'px-3 max-xl:flex-wrap',
    tab: 'h-11 px-3 max-xl:h-9',
    current: 'text-ink',
    other: 'text-ink-2 hover:text-ink',
    highlight: 'inset-x-3 top-auto h-[2.5px] rounded-t-full bg-primary',
  },
  dark: {
    bar: 'gap-1.5 px-4 pt-0.5 pb-3',
    tab: 'h-9 rounded-full px-3.5',
    current: 'text-on-accent',
    other: 'bg-dark-2 text-on-dark hover:bg-dark-3',
    highlight: 'rounded-full bg-accent',
  },
};

const idOf = (tab: FinanceTab) => `financas-${tab}`;

/**
 * Id of the tab that was highlighted last. Each page renders a new tab bar, so the element itself can't be kept. With
 * its id, the highlight can still slide from the previous tab to the current one.
 */
let lastId = '';
const lastLink = {
  get current() {
    return document.getElementById(lastId);
  },
  set current(link: HTMLElement | null) {
    lastId = link?.id ?? '';
  },
};

/** Shows the finance sections as tabs. Hidden from members who can only open the cash register. */
export function FinanceTabBar({ value }: { value: FinanceTab }) {
  const bar = useRef<HTMLElement>(null);
  const seesMoney = usePermission('finance.view');
  const look = looks[useHeaderTone()];

  // Scrolls the current tab to the middle before the first paint, so that the movement isn't visible.
  useLayoutEffect(() => {
    const link = document.getElementById(idOf(value));
    if (!bar.current || !link) return;
    bar.current.scrollLeft = link.offsetLeft - (bar.current.clientWidth - link.offsetWidth) / 2;
  }, [value]);

  if (!seesMoney) return null;
  return (
    <nav
      ref={bar}
      aria-label="Seções de Finanças"
      className={cx('relative isolate flex overflow-x-auto scrollbar-none', look.bar)}
    >
      {financeTabs.map((tab) => {
        const isCurrent = tab.value === value;
        return (
          <Link
            key={tab.value}
            id={idOf(tab.value)}
            to={tab.to}
            aria-current={isCurrent ? 'page' : undefined}
            className={cx(
              'touch-area relative flex shrink-0 items-center text-label whitespace-nowrap -outline-offset-2 transition-colors duration-fast',
              look.tab,
              isCurrent ? `chosen-text ${look.current}` : `font-medium ${look.other}`,
            )}
          >
            {isCurrent && <SlidingHighlight lastOption={lastLink} className={look.highlight} />}
            <span className="relative z-2">{tab.label}</span>
          </Link>
        );
      })}
    </nav>
  );
}
