import { useIsDesktop } from '../device/media.ts';
import { PillTabs, type PillTabsProps } from './PillTabs.tsx';
import { StageTabs, type StageTabsProps } from './StageTabs.tsx';
import { Tabs, type TabsProps } from './Tabs.tsx';

/**
 * Scrolls to the top after a tab was chosen, because the content of the new tab begins there. The tabs themselves stay
 * visible while the page scrolls.
 */
const fromTop =
  <Value,>(open: (value: Value) => void) =>
  (value: Value) => {
    open(value);
    scrollTo(0, 0);
  };

/** Shows the tabs of a page at the bottom of its header, in the header's colours. */
export function PageTabs<Value extends string>(
  props: Pick<TabsProps<Value>, 'value' | 'onValueChange' | 'tabs'>,
) {
  const isDesktop = useIsDesktop();
  return (
    <Tabs
      {...props}
      onValueChange={fromTop(props.onValueChange)}
      variant={isDesktop ? 'light' : 'dark'}
      className="lg:mx-6 lg:w-fit lg:min-w-72"
    />
  );
}

/** Shows many tabs of a page, or the main filter of its list, as pills at the bottom of the header. */
export function PagePills<Value extends string>(
  props: Omit<PillTabsProps<Value>, 'variant' | 'className'>,
) {
  const isDesktop = useIsDesktop();
  return (
    <PillTabs
      {...props}
      onChange={fromTop(props.onChange)}
      variant={isDesktop ? 'light' : 'dark'}
      className="px-4 pb-3 lg:flex-wrap lg:px-6"
    />
  );
}

/**
 * Shows the stages of a workflow, such as an order's, at the bottom of the page header, each with its number of
 * records.
 */
export function PageStages<Value extends string>(props: Omit<StageTabsProps<Value>, 'className'>) {
  const isDesktop = useIsDesktop();
  if (!isDesktop) return <PagePills {...props} />;
  return <StageTabs {...props} onChange={fromTop(props.onChange)} className="px-6" />;
}
