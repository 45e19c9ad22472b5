import { useNavigate } from 'react-router';
import { useAuth } from '#core/session/AuthProvider.tsx';

export function useSignOut() {
  const { logout } = useAuth();
  const navigate = useNavigate();
  return async () => {
    await logout();
    await navigate('/entrar', { replace: true });
  };
}
