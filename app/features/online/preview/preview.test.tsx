// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { CatalogSettings, CatalogTheme } from '@torvi/contracts';
import { afterEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { contrastRatio } from '../shared/colors.ts';
import { StorePreviewMockup } from './StorePreviewMockup.tsx';
import { ThemeCompareSheet } from './ThemeCompareSheet.tsx';

// Vitest moves this call above the imports, so the sheet receives the mock when it loads. The
// company name is all it reads from `useMe`.
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({ company: { name: 'ateliê da Lu' } }),
}));

afterEach(() => {
  // Removes the rendered sheet or phone, so that queries on `screen` in the next test don't find
  // elements of this one.
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * Holds just the fields that the sheet and `storeLook` read, hence the cast through `unknown`. The
 * empty banner list makes `bannerUrl` null.
 */
const catalog = (theme: CatalogTheme) =>
  ({
    theme,
    logoUrl: null,
    primaryColor: '#1D4ED8',
    accentColor: '#FACC15',
    banners: [],
  }) as unknown as CatalogSettings;

/**
 * Renders the open sheet for a store with this theme. The `open` and `catalog` props stay fixed,
 * so the sheet remains on screen after it asks to be closed.
 */
function compare(theme: CatalogTheme) {
  const sent = vi.fn();
  vi.stubGlobal('fetch', async (_url: string, { body }: RequestInit) => {
    const changes = JSON.parse(String(body));
    sent(changes);
    // Answers as a server that accepts the change: `classic` with `{ theme: 'modern' }` comes back
    // as `modern`.
    return Response.json({ ...catalog(theme), ...changes });
  });
  const [onOpenChange, onChanged] = [vi.fn(), vi.fn()];
  render(
    <QueryClientProvider client={createQueryClient()}>
      <ThemeCompareSheet
        open
        onOpenChange={onOpenChange}
        catalog={catalog(theme)}
        onChanged={onChanged}
      />
    </QueryClientProvider>,
  );
  return { sent, onOpenChange, onChanged };
}

test('the new version is offered first, and only a change is sent', async () => {
  const { sent, onOpenChange, onChanged } = compare('classic');
  // The new version is selected at first, so the current one has to be picked before the button
  // offers to keep it. The pattern matches only the start of the name, whatever text follows the
  // label.
  await userEvent.click(await screen.findByRole('radio', { name: /^Clássico/ }));
  await userEvent.click(screen.getByRole('button', { name: 'Manter versão atual' }));
  expect(onOpenChange).toHaveBeenCalledWith(false);
  expect(sent).not.toHaveBeenCalled();

  await userEvent.click(screen.getByRole('radio', { name: /^Novo/ }));
  await userEvent.click(screen.getByRole('button', { name: 'Ativar o catálogo novo' }));
  // `onChanged` runs after the response has arrived, so the test has to wait for it.
  await vi.waitFor(() => expect(onChanged).toHaveBeenCalledWith('modern'));
  // Comparing the whole list of calls proves that one request was sent and that it carried the
  // theme alone.
  expect(sent.mock.calls).toEqual([[{ theme: 'modern' }]]);
});

test('who has the new version may keep it or go back', async () => {
  compare('modern');
  // With `modern` current, the initial selection equals the current version, so this label appears
  // without a click.
  await screen.findByRole('button', { name: 'Manter versão atual' });
  await userEvent.click(screen.getByRole('radio', { name: /^Clássico/ }));
  expect(screen.getByRole('button', { name: 'Usar o catálogo clássico' })).toBeTruthy();
});

test.each(['#FFFFFF', '#FACC15', '#7F7F7F', '#1D4ED8', '#000000'])(
  'every text can be read in a store painted in %s',
  (color) => {
    // One colour serves as primary and accent, so each run checks both text colours against it.
    const look = { name: 'ateliê', logoUrl: null, bannerUrl: null, primary: color, accent: color };
    render(<StorePreviewMockup {...look} theme="classic" />);
    const { style } = screen.getByRole('img', { name: 'Prévia do catálogo clássico' });
    // Reads the custom properties from the inline style of the phone's root, so the stylesheet
    // plays no part in the result.
    const colorOf = (name: string) => style.getPropertyValue(name);
    expect(contrastRatio(color, colorOf('--on-primary'))).toBeGreaterThan(4.3);
    expect(contrastRatio(color, colorOf('--on-accent'))).toBeGreaterThan(4.3);
    // This text stands on white, not on the store's colour. White as primary colour has a ratio of
    // 1 there and must be darkened, while black already reaches 21.
    expect(contrastRatio('#FFFFFF', colorOf('--primary-ink'))).toBeGreaterThanOrEqual(4.5);
  },
);

test('a store without logo shows its initial, and one without coupons no strip for them', () => {
  const look = { name: 'ateliê', logoUrl: null, bannerUrl: null, primary: '#000000' } as const;
  // Called without an argument it passes `undefined`, which brings up the sample text. Called with
  // null it removes the strip.
  const phone = (couponLabel?: null) => (
    <StorePreviewMockup {...look} accent="#FFFFFF" theme="modern" couponLabel={couponLabel} />
  );
  const { rerender } = render(phone());
  // The text must match as a whole, so this finds the avatar with the capital initial of 'ateliê'
  // and not the name in the header.
  expect(screen.getByText('A')).toBeTruthy();
  expect(screen.getByText('Cupom BEMVINDA10 · 10% OFF')).toBeTruthy();
  rerender(phone(null));
  expect(screen.queryByText(/^Cupom/)).toBeNull();
});
