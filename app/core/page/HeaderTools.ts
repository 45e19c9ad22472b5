import { createContext, type ReactNode, useContext } from 'react';

/** What the app's frame puts into every page header. Pages drawn outside the frame have none of it. */
export interface HeaderTools {
  /** Opens the menu on narrow layouts. */
  menuButton: ReactNode;
  /** The bell of narrow layouts. */
  notifications: ReactNode;
  /** Search, new sale, notifications, theme and account on the desktop layout. */
  toolbar: ReactNode;
}

const Context = createContext<HeaderTools>({
  menuButton: null,
  notifications: null,
  toolbar: null,
});

export const HeaderToolsProvider = Context;
export const useHeaderTools = () => useContext(Context);
