import { Outlet, type RouteObject } from 'react-router';
import { screen } from '#core/navigation/screen.tsx';
import { GuestOnly } from '#core/session/GuestOnly.tsx';
import { AuthFrame } from './AuthFrame.tsx';
import { LoginPage } from './LoginPage.tsx';

/** Every way into a shop. */
export const signInRoutes: RouteObject = {
  element: <AuthFrame />,
  children: [
    {
      element: (
        <GuestOnly>
          <Outlet />
        </GuestOnly>
      ),
      children: [
        // Where every first visit starts, so it travels with the app's first script.
        { path: 'entrar', element: <LoginPage /> },
        screen('cadastro', async () => (await import('./signup/SignupPage.tsx')).SignupPage),
      ],
    },
    screen(
      'recuperar-senha',
      async () => (await import('./recovery/ForgotPasswordPage.tsx')).ForgotPasswordPage,
    ),
    screen(
      'redefinir-senha',
      async () => (await import('./recovery/ResetPasswordPage.tsx')).ResetPasswordPage,
    ),
    screen(
      'verificar-email',
      async () => (await import('./recovery/VerifyEmailPage.tsx')).VerifyEmailPage,
    ),
    screen(
      'convite/:token',
      async () => (await import('./invite/AcceptInvitePage.tsx')).AcceptInvitePage,
    ),
    screen('suporte/entrar', async () => (await import('./ImpersonatePage.tsx')).ImpersonatePage),
  ],
};
