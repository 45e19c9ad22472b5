import { Navigate, Outlet, type RouteObject, useSearchParams } from 'react-router';
import { screen } from '#core/navigation/screen.tsx';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { nextPath } from '#core/session/nextPath.ts';
import { useHasJustSignedIn } from '#core/session/useHasJustSignedIn.ts';
import { AuthFrame } from './AuthFrame.tsx';
import { LoginPage } from './LoginPage.tsx';

export const signInRoutes: RouteObject = {
  element: <AuthFrame />,
  children: [
    {
      element: <GuestOnly />,
      children: [
        // Part of the app's first script, because every first visit begins here.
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

/** Redirects users who are already signed in. */
function GuestOnly() {
  const { me } = useAuth();
  const [params] = useSearchParams();
  const isEntering = useHasJustSignedIn();

  return me && !isEntering ? <Navigate to={nextPath(params.get('next'))} replace /> : <Outlet />;
}
