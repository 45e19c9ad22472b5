/*
 * Sends changes of the user's profile and password, and asks for a new confirmation e-mail. Only
 * the resend hook reports its own success; the callers handle the other results.
 */
import { useMutation } from '@tanstack/react-query';
import type { PasswordChange, ProfileUpdate } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { changedBy } from '#core/query/changedBy.ts';

/**
 * A plain function, not a hook: the caller gets the promise and has to track progress and failure
 * itself.
 */
export const saveProfile = (profile: ProfileUpdate) => api.patch('/auth/profile', profile);

export function useResendVerification() {
  return useMutation({
    mutationFn: () => api.post<void>('/auth/resend-verification'),
    onSuccess: () => toast.success('Enviamos o link de confirmação para o seu e-mail.'),
  });
}

/** Changes the password. The server then signs out all other devices. */
export function useChangePassword() {
  return useMutation({
    mutationFn: (change: PasswordChange) => api.post('/auth/change-password', change),
    meta: { changes: changedBy.devices },
  });
}
