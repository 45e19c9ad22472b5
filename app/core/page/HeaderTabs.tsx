import { PillTabs, type PillTabsProps } from '@torvi/ui';
import { useHeaderTone } from './headerTone.ts';

/** The sections of a page, as the `header` of its `PageScaffold`. */
export function HeaderTabs<Value extends string>(tabs: PillTabsProps<Value>) {
  const tone = useHeaderTone();
  return (
    <div className="px-4 pt-0.5 pb-3 sm:px-6 lg:py-2.5">
      <PillTabs variant={tone} {...tabs} />
    </div>
  );
}
