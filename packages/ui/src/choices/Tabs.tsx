import { createContext, type ReactNode, use, useId, useRef } from 'react';
import { cx } from '../lib/cx.ts';
import { SlidingHighlight } from '../motion/SlidingHighlight.tsx';
import { chooseWithArrows, tabStop } from './arrowKeys.ts';

const looks = {
  light: {
    // The negative margin lays this border over the bottom border of a header that ends with the tabs.
    bar: '-mb-px border-b border-line',
    tab: 'text-ink-2 hover:text-ink',
    chosen: 'text-ink',
    line: 'bg-primary',
  },
  dark: {
    bar: 'bg-dark',
    tab: 'text-on-dark-2 hover:text-on-dark',
    chosen: 'text-on-dark',
    line: 'bg-accent',
  },
};

interface TabItem<Value extends string> {
  value: Value;
  label: ReactNode;
  badge?: ReactNode;
}

export interface TabsProps<Value extends string> {
  value: Value;
  onValueChange: (value: Value) => void;
  tabs: readonly TabItem<Value>[];
  /** Colours: `dark` for a dark background. */
  variant?: keyof typeof looks | undefined;
  className?: string | undefined;
  /** Content below the tab bar, with a `TabsPanel` for each tab. */
  children?: ReactNode;
}

const OpenTab = createContext({ value: '', tabsId: '' });

/** Shows tabs within a card or another part of a page. The tabs of a whole page are `PageTabs`. */
export function Tabs<Value extends string>({
  value,
  onValueChange,
  tabs,
  variant = 'light',
  className,
  children,
}: TabsProps<Value>) {
  const tabsId = useId();
  const lastTab = useRef<HTMLElement>(null);
  const reachable = tabStop(tabs, value);
  const look = looks[variant];

  return (
    <div className={className}>
      <div
        role="tablist"
        aria-label="Seções"
        onKeyDown={chooseWithArrows}
        className={cx('relative isolate flex', look.bar)}
      >
        {tabs.map((tab) => {
          const isOpen = tab.value === value;
          return (
            <button
              key={tab.value}
              id={tabId(tabsId, tab.value)}
              type="button"
              role="tab"
              aria-selected={isOpen}
              tabIndex={tab.value === reachable ? 0 : -1}
              onClick={() => onValueChange(tab.value)}
              className={cx(
                'relative flex h-12 flex-1 items-center justify-center gap-1.5 px-2 whitespace-nowrap -outline-offset-2 transition-colors duration-fast',
                isOpen ? `chosen-text ${look.chosen}` : `font-medium ${look.tab}`,
              )}
            >
              {tab.label} {tab.badge && <span>{tab.badge}</span>}
              {isOpen && (
                <SlidingHighlight
                  lastOption={lastTab}
                  className={cx('top-auto h-[2.5px] rounded-t-full', look.line)}
                />
              )}
            </button>
          );
        })}
      </div>
      <OpenTab value={{ value, tabsId }}>{children}</OpenTab>
    </div>
  );
}

/** Shows the content of one tab. Not rendered while another tab is open. */
export function TabsPanel({ value, children }: { value: string; children: ReactNode }) {
  const open = use(OpenTab);
  if (open.value !== value) return null;
  return (
    <div role="tabpanel" aria-labelledby={tabId(open.tabsId, value)}>
      {children}
    </div>
  );
}

const tabId = (tabsId: string, value: string) => `${tabsId}-${value}`;
