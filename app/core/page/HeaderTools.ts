import { createContext, type ReactNode, useContext } from 'react';

/** Controls that the app's frame adds to every page header. Null on pages outside the frame. */
export interface HeaderTools {
  /** Button that opens the menu on narrow layouts. */
  menuButton: ReactNode;
  /** Notifications button on narrow layouts. */
  notifications: ReactNode;
  /** Buttons for search, new sale, notifications, theme and account on the desktop layout. */
  toolbar: ReactNode;
}

const Context = createContext<HeaderTools>({
  menuButton: null,
  notifications: null,
  toolbar: null,
});

export const HeaderToolsProvider = Context;
export const useHeaderTools = () => useContext(Context);
