import { useMutation } from '@tanstack/react-query';
import {
  nationalDigits,
  type PasswordChange,
  type ProfileUpdate,
  type SessionRecord,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { sendAndCheck } from '#core/api/sendAndCheck.ts';
import { changedBy } from '#core/query/changedBy.ts';

export const saveProfile = (profile: ProfileUpdate) =>
  sendAndCheck<unknown>(
    () => api.patch('/auth/profile', profile),
    async () => {
      const { user } = await api.get<SessionRecord>('/auth/me', {}, { silent: true });
      const isSaved =
        user.name === profile.name && nationalDigits(user.phone) === (profile.phone ?? '');
      return isSaved || undefined;
    },
  );

export function useResendVerification() {
  return useMutation({ mutationFn: () => api.post<void>('/auth/resend-verification') });
}

/**
 * Signs all other devices out. After a lost answer the new password tells whether it counts: sent again, the change
 * would be refused for the old one, as if nothing had changed.
 */
export function useChangePassword() {
  return useMutation({
    mutationFn: (change: PasswordChange) =>
      sendAndCheck<unknown>(
        () => api.post('/auth/change-password', change),
        async () => {
          await api.post('/auth/reauth', { password: change.newPassword }, { silent: true });
          return true;
        },
      ),
    meta: { changes: changedBy.devices },
  });
}
