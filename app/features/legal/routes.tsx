import type { RouteObject } from 'react-router';
import { screen } from '#core/navigation/screen.tsx';

/** Open to everyone, signed in or not. */
export const legalRoutes: RouteObject[] = [
  screen('termos', async () => (await import('./terms/TermsPage.tsx')).TermsPage),
  screen(
    'privacidade',
    async () => (await import('./privacy/PrivacyPolicyPage.tsx')).PrivacyPolicyPage,
  ),
];
