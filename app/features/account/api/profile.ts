import { useMutation } from '@tanstack/react-query';
import type { PasswordChange, ProfileUpdate } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { changedBy } from '#core/query/changedBy.ts';

export const saveProfile = (profile: ProfileUpdate) => api.patch<void>('/auth/profile', profile);

export function useResendVerification() {
  return useMutation({ mutationFn: () => api.post<void>('/auth/resend-verification') });
}

/** Signs all other devices out. The sheet shows a failure itself. */
export function useChangePassword() {
  return useMutation({
    mutationFn: (change: PasswordChange) => api.post<void>('/auth/change-password', change),
    meta: { silent: true, changes: changedBy.devices },
  });
}
