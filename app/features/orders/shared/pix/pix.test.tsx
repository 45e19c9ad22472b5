// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, renderHook, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type PixSettings, readSettings } from '@torvi/contracts';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { ApiError } from '#core/api/errors.ts';
import { createQueryClient } from '#core/query/queryClient.ts';
import { useOrderPix, usePixQr } from '../../api/pix.ts';
import { PixQrCode } from './PixQrCode.tsx';

/**
 * Hoisted, because `vi.mock` runs before the imports and its factory refers to this object.
 * `useMe` reads `session.pix` at each call, so a test changes the store's settings by assigning a
 * new value and rendering again.
 */
const session = vi.hoisted((): { pix: Partial<PixSettings> } => ({ pix: {} }));
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({ company: { settings: { payment: { pix: session.pix } } } }),
}));
afterEach(() => {
  // Unmounts what the test rendered, so that the `screen` queries of the next test don't find its
  // elements too. The stubbed `fetch` is removed for the same reason.
  cleanup();
  vi.unstubAllGlobals();
});

test('a new PIX key asks for new codes, and an amount of 0 for none', async () => {
  const { pix } = readSettings().payment;
  // Both addresses answer with the key that is set when the request arrives, so a payload shows
  // which key its code was asked for.
  const ask = vi.fn(async (_address: string) => Response.json({ payload: session.pix.key }));
  vi.stubGlobal('fetch', ask);
  const client = createQueryClient();
  const codes = renderHook(
    ({ cents }) => [useOrderPix('order', cents, true), usePixQr(cents, true)],
    {
      initialProps: { cents: 0 },
      wrapper: ({ children }) => (
        <QueryClientProvider client={client}>{children}</QueryClientProvider>
      ),
    },
  );
  const payloads = () => codes.result.current.map(({ data }) => data?.payload);
  // Both hooks have rendered with an amount of 0 by now, and neither has sent a request.
  expect(ask).not.toHaveBeenCalled();

  // The amount stays at 10_00 in all three rounds, so only the key can cause the requests after
  // the first round. The third round returns to the first key and must show its codes again.
  for (const key of ['antiga', 'nova', 'antiga']) {
    session.pix = { ...pix, key };
    codes.rerender({ cents: 10_00 });
    await waitFor(() => expect(payloads()).toEqual([key, key]));
  }
  // Two keys for two hooks make four requests. The return to the first key adds none, because the
  // query client still holds its codes.
  expect(ask.mock.calls.map(([address]) => new URL(address).pathname)).toEqual([
    '/api/orders/order/pix',
    '/api/pix/qr',
    '/api/orders/order/pix',
    '/api/pix/qr',
  ]);
});

test('a store without a usable key is led to its settings, any other failure to a second try', async () => {
  const onRetry = vi.fn();
  const card = (error: Error) => (
    <MemoryRouter>
      <PixQrCode payload={null} amountCents={10_00} error={error} onRetry={onRetry} />
    </MemoryRouter>
  );
  // Written in capitals, because the card looks for the words without regard to case.
  const message = 'Cadastre uma CHAVE PIX válida.';
  const { rerender } = render(card(new ApiError(422, { message })));
  expect(screen.getByText(message)).toBeDefined();
  expect(screen.getByRole('link', { name: 'Configurar Pix' }).getAttribute('href')).toBe(
    '/configuracoes/pagamentos',
  );
  // A second try can't help while the key is missing, so the button is left out although `onRetry`
  // is given.
  expect(screen.queryByRole('button')).toBeNull();

  // Not an `ApiError`, so the card shows its general text instead of "timeout".
  rerender(card(new Error('timeout')));
  expect(screen.getByText('Não foi possível gerar o QR Code Pix agora.')).toBeDefined();
  await userEvent.click(screen.getByRole('button', { name: 'Tentar de novo' }));
  expect(onRetry).toHaveBeenCalledOnce();
});

test('the code can be copied, also without its picture', async () => {
  // `setup` also puts a clipboard stub on `navigator`, which the last line of this test reads.
  const user = userEvent.setup();
  const card = (payload?: string) => <PixQrCode payload={payload} amountCents={0} />;
  const { rerender } = render(card());
  // The button stays the same element when the payload arrives, so this reference can be clicked
  // after the next render.
  const copy = screen.getByRole<HTMLButtonElement>('button', { name: 'Copiar código Pix' });
  expect(copy.disabled).toBe(true);

  rerender(card('000201'));
  await user.click(copy);
  await screen.findByRole('button', { name: 'Copiado!' });
  expect(await navigator.clipboard.readText()).toBe('000201');
});
