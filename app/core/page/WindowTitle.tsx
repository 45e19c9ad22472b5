import { appName } from '../platform/settings.ts';

/** Sets the title of the browser tab: "Pedidos | Torvi". `PageScaffold` already does this for its page. */
export const WindowTitle = ({ children }: { children: string }) => (
  <title>{`${children} | ${appName}`}</title>
);
