import { useIsTabletUp } from '../device/media.ts';
import { lateSheets } from '../lib/late.tsx';
import type { DrawerProps, SheetProps } from './SheetPanel.tsx';

const SheetPanel = lateSheets(async () => (await import('./SheetPanel.tsx')).SheetPanel);

/** A form, picker or detail above the page: a dialog on wide screens, a drawer on phones. */
export function Sheet(props: SheetProps) {
  const isDialog = useIsTabletUp();
  return <SheetPanel {...props} isDialog={isDialog} />;
}

/** The drawer form, whatever the width. */
export function Drawer(props: DrawerProps) {
  return <SheetPanel {...props} isDialog={false} />;
}

/** Fetches the code of sheets before the first one is opened. */
export const loadSheets = SheetPanel.load;
