import { useMutation } from '@tanstack/react-query';
import type { MfaDisable, MfaSetup } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import type { Confirmed } from '#core/session/useReauth.tsx';

/** Begins a set-up. Nothing is protected before an app has given a code. */
export function useStartTwoStep(run: Confirmed) {
  return useMutation({
    mutationFn: () => run(() => api.post<MfaSetup>('/auth/mfa/setup')),
  });
}

/** The recovery codes are told only now. Asked again, the server makes new ones. */
export function useEnableTwoStep(run: Confirmed) {
  return useMutation({
    mutationFn: (code: string) =>
      run(() => api.post<{ recoveryCodes: string[] }>('/auth/mfa/enable', { code })),
    meta: { changes: changedBy.account },
  });
}

export function useDisableTwoStep() {
  const { refresh } = useAuth();
  return useMutation({
    mutationFn: (proof: MfaDisable) => api.post<void>('/auth/mfa/disable', proof),
    // The card behind the sheet must not say for a moment that the account is still protected.
    onSettled: refresh,
  });
}
