import { useNavigate } from 'react-router';
import { leaveFreely, mayLeaveFor } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';

export function useSignOut() {
  const { logout } = useAuth();
  const navigate = useNavigate();
  return async () => {
    if (!(await mayLeaveFor(paths.login))) return;
    await leaveFreely(logout);
    await navigate(paths.login, { replace: true });
  };
}
