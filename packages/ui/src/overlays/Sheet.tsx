import type { ReactNode, RefObject } from 'react';
import { useIsTabletUp } from '../device/media.ts';
import { lateSheets } from '../lib/late.tsx';

const SheetPanel = lateSheets(async () => (await import('./SheetPanel.tsx')).SheetPanel);

interface DrawerProps {
  open: boolean;
  /** The user asks to close, with false; the caller decides. */
  onOpenChange: (open: boolean) => void;
  /** It has closed and can no longer be seen. */
  onClosed?: (() => void) | undefined;
  title: ReactNode;
  description?: ReactNode;
  footer?: ReactNode;
  /** Title and close button are left to assistive technology. */
  hideTitle?: boolean | undefined;
  /** Neither a press outside nor a drag closes it: for unsaved work. */
  modalLocked?: boolean | undefined;
  /** Nothing in it moves when its content grows: for choices that bring further fields with them. */
  isSteady?: boolean | undefined;
  className?: string | undefined;
  children?: ReactNode;
  /** What takes the focus as it opens. By itself the sheet does, unless a field has `autoFocus`. */
  initialFocus?: RefObject<HTMLElement | null> | undefined;
  role?: 'dialog' | 'alertdialog' | undefined;
}

export interface SheetProps extends DrawerProps {
  size?: 'sm' | 'md' | 'lg' | 'xl' | undefined;
}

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
