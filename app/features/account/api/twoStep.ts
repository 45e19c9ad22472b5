import { useMutation } from '@tanstack/react-query';
import type { MfaDisable, MfaSetup } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import type { Confirmed } from '#core/session/useReauth.tsx';

/**
 * Starts the setup and returns the key for the authenticator app. Two-step verification stays off until the user has
 * entered a code from that app.
 */
export function useStartTwoStep(run: Confirmed) {
  return useMutation({
    mutationFn: () => run(() => api.post<MfaSetup>('/auth/mfa/setup')),
  });
}

/**
 * Turns two-step verification on and returns the recovery codes. The server returns each set of codes only once.
 * Calling this again creates new codes.
 */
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
    // The mutation stays pending until `me` is loaded again. Otherwise, the page would still show two-step verification
    // as turned on after the form has closed.
    onSettled: refresh,
  });
}
