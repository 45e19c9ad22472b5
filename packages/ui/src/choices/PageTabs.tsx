import { useIsDesktop } from '../device/media.ts';
import { PillTabs, type PillTabsProps } from './PillTabs.tsx';
import { StageTabs, type StageTabsProps } from './StageTabs.tsx';
import { Tabs, type TabsProps } from './Tabs.tsx';

/** The header has stayed in view, but what its tabs lead to begins at its top. */
const fromTop =
  <Value,>(open: (value: Value) => void) =>
  (value: Value) => {
    open(value);
    scrollTo(0, 0);
  };

/** The sections of a page, at the foot of its header and in the header's colours. */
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

/** Many sections, or what a page's list is narrowed down to first, at the foot of its header. */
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

/** The stages of the work that a page lists, each with how much waits there, at the foot of its header. */
export function PageStages<Value extends string>(props: Omit<StageTabsProps<Value>, 'className'>) {
  const isDesktop = useIsDesktop();
  if (!isDesktop) return <PagePills {...props} />;
  return <StageTabs {...props} onChange={fromTop(props.onChange)} className="px-6" />;
}
