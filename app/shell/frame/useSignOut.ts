import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';

export function useSignOut() {
  const { logout } = useAuth();
  const navigate = useNavigate();
  return async () => {
    await logout();
    await navigate(paths.login, { replace: true });
  };
}
