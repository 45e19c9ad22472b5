// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiError } from '../api/errors.ts';
import { ReauthCanceled } from '../api/ReauthCanceled.ts';
import { createQueryClient } from '../query/queryClient.ts';
import { AuthProvider, useAuth } from './AuthProvider.tsx';
import { type Confirmed, useReauth } from './useReauth.tsx';

const owner = { user: { id: 'ana', name: 'Helena' }, company: null };
const refusal = (code: string) => new ApiError(403, { code, message: `Recusado: ${code}` });

/** Responds like the server. The response to a wrong password looks like that of an ended session. */
async function answer(url: RequestInfo | URL, init?: RequestInit) {
  if (!String(url).endsWith('/auth/reauth')) return new Response(JSON.stringify(owner));
  if (String(init?.body).includes('certa')) return new Response(null, { status: 204 });
  const error = { code: 'UNAUTHENTICATED', message: 'Senha incorreta.' };
  return new Response(JSON.stringify({ error }), { status: 401 });
}

let run: Confirmed;

function Settings() {
  const reauth = useReauth();
  const { me } = useAuth();
  run = reauth.run;
  return (
    <>
      {me ? `Sessão de ${me.user.name}` : 'Ninguém'}
      {reauth.element}
    </>
  );
}

beforeEach(async () => {
  vi.stubGlobal('fetch', answer);
  render(
    <QueryClientProvider client={createQueryClient()}>
      <AuthProvider>
        <Settings />
      </AuthProvider>
    </QueryClientProvider>,
  );
  await screen.findByText('Sessão de Helena');
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

const confirm = async (password: string) => {
  await userEvent.type(await screen.findByLabelText('Senha'), password);
  await userEvent.click(screen.getByRole('button', { name: 'Confirmar' }));
};

test('an action that needs no password runs once, whatever comes of it', async () => {
  const conflict = refusal('CONFLICT');
  await expect(run(async () => 'salvo')).resolves.toBe('salvo');
  await expect(run(() => Promise.reject(conflict))).rejects.toBe(conflict);
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('a wrong password ends neither the session nor the action', async () => {
  const action = vi.fn(async () => 'salvo').mockRejectedValueOnce(refusal('REAUTH_REQUIRED'));
  const result = run(action);
  await confirm('errada');
  expect((await screen.findByRole('alert')).textContent).toBe('Senha incorreta.');
  expect(screen.getByText('Sessão de Helena')).toBeDefined();
  expect(action).toHaveBeenCalledOnce();

  await userEvent.clear(screen.getByLabelText('Senha'));
  await confirm('certa');
  await expect(result).resolves.toBe('salvo');
  expect(action).toHaveBeenCalledTimes(2);
});

test('a confirmation that does not help is not asked for again', async () => {
  const action = vi.fn(() => Promise.reject(refusal('REAUTH_REQUIRED')));
  const result = expect(run(action)).rejects.toMatchObject({ code: 'REAUTH_REQUIRED' });
  await confirm('certa');
  await result;
  expect(action).toHaveBeenCalledTimes(2);
});

test('who gives up is asked afresh the next time', async () => {
  const action = () => Promise.reject(refusal('REAUTH_REQUIRED'));
  const first = expect(run(action)).rejects.toBeInstanceOf(ReauthCanceled);
  await userEvent.type(await screen.findByLabelText('Senha'), 'cer');
  await userEvent.click(screen.getByRole('button', { name: 'Cancelar' }));
  await first;
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());

  const second = expect(run(action)).rejects.toBeInstanceOf(ReauthCanceled);
  expect((await screen.findByLabelText<HTMLInputElement>('Senha')).value).toBe('');
  cleanup();
  await second;
  await expect(run(action)).rejects.toBeInstanceOf(ReauthCanceled);
});

test('one answer settles every action that waits for it', async () => {
  const refused = () =>
    vi.fn(async () => 'salvo').mockRejectedValueOnce(refusal('REAUTH_REQUIRED'));
  const confirmed = Promise.all([run(refused()), run(refused())]);
  await confirm('certa');
  await expect(confirmed).resolves.toEqual(['salvo', 'salvo']);

  // Waits until the first dialog has disappeared, because the next one has the same buttons.
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  const given = Promise.allSettled([run(refused()), run(refused())]);
  await userEvent.click(await screen.findByRole('button', { name: 'Cancelar' }));
  const canceled = { status: 'rejected', reason: expect.any(ReauthCanceled) };
  expect(await given).toEqual([canceled, canceled]);
});
