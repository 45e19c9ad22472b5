import { useIsTabletUp } from '../device/media.ts';
import { lateSheets } from '../lib/late.tsx';
import type { DrawerProps, SheetProps } from './SheetPanel.tsx';

const SheetPanel = lateSheets(async () => (await import('./SheetPanel.tsx')).SheetPanel);

/**
 * Shows a form, picker or details above the page: as a dialog on wide screens, as a drawer from the bottom on phones.
 */
export function Sheet(props: SheetProps) {
  const isDialog = useIsTabletUp();
  return <SheetPanel {...props} isDialog={isDialog} />;
}

/** Shows a drawer from the bottom on screens of any width. */
export function Drawer(props: DrawerProps) {
  return <SheetPanel {...props} isDialog={false} />;
}

/** Loads the code of sheets in advance, so that the first sheet opens without delay. */
export const loadSheets = SheetPanel.load;
