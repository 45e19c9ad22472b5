import { appName } from '../platform/settings.ts';

/** Names the browser's tab: "Pedidos | Torvi". `PageScaffold` does it for its page. */
export const WindowTitle = ({ children }: { children: string }) => (
  <title>{`${children} | ${appName}`}</title>
);
