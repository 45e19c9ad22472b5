import { type RouteModule, screen } from '#core/navigation/screen.tsx';
import { HomeFrame } from './HomeFrame.tsx';

export const homeRoutes: RouteModule = {
  routes: [screen('inicio', async () => (await import('./HomePage.tsx')).HomePage, <HomeFrame />)],
};
