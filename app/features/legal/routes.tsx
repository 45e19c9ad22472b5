import type { RouteObject } from 'react-router';
import { screen } from '#core/navigation/screen.tsx';

/** Routes of the legal documents, which can be read without signing in. */
export const legalRoutes: RouteObject[] = [
  screen('termos', async () => (await import('./terms/TermsPage.tsx')).TermsPage),
  screen(
    'privacidade',
    async () => (await import('./privacy/PrivacyPolicyPage.tsx')).PrivacyPolicyPage,
  ),
];
