import { fromTop, PillTabs, type PillTabsProps } from '@torvi/ui';
import { useHeaderTone } from './headerTone.ts';

/** The sections of a page, as the `header` of its `PageScaffold`. */
export function HeaderTabs<Value extends string>(tabs: PillTabsProps<Value>) {
  const tone = useHeaderTone();
  return (
    <div className="pt-0.5 pb-3 lg:py-2.5">
      <PillTabs
        {...tabs}
        onChange={fromTop(tabs.onChange)}
        variant={tone}
        className="scroll-px-4 px-4 sm:px-6"
      />
    </div>
  );
}
