// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import {
  type CatalogBanner,
  type CatalogPatch,
  type CatalogSettings,
  maxBanners,
  maxImageBytes,
  noRoomForBanner,
} from '@torvi/contracts';
import { ConfirmProvider, toast } from '@torvi/ui';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { catalogQuery, useCatalog } from '../../api/catalog.ts';
import { checkCatalogImage } from './catalogImages.ts';
import { IdentitySection } from './IdentitySection.tsx';

/**
 * Vitest moves `vi.mock` calls above the imports, so the object that their factories use must be
 * hoisted too.
 */
const api = vi.hoisted(() => {
  // One mock serves both `get` and `getForSave`, so a single implementation in `open` answers both
  // kinds of read.
  const get = vi.fn();
  return { get, getForSave: get, patch: vi.fn(), upload: vi.fn() };
});
vi.mock('#core/api/client.ts', () => ({ api }));
vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({ company: { name: 'Ateliê' } }),
}));

// The spies record the toasts, which is how the tests see the outcome of an upload.
beforeEach(() => {
  vi.spyOn(toast, 'success');
  vi.spyOn(toast, 'error');
});
// The page is unmounted before the mocks lose their implementations. Because of the reset, each
// test that renders the page has to call `open` first.
afterEach(() => {
  cleanup();
  vi.resetAllMocks();
});

/**
 * The id is also used in the image URL. As uploads take the file's name as the id, a test can read
 * the order of a list from its joined ids.
 */
const banner = (id: string): CatalogBanner => ({
  id,
  imageUrl: `https://loja.example/${id}.webp`,
  mediaId: id,
  title: null,
  link: null,
});
const image = (name: string, type = 'image/png') => new File(['.'], name, { type });

/**
 * Reads the catalogue from the query, as a change in the cache must reach the section as a new
 * prop.
 */
function Page() {
  const { data } = useCatalog();
  return data && <IdentitySection catalog={data} title="Identificação" />;
}

/** Renders the page with a mocked server that stores all changes. */
function open(stored: Partial<CatalogSettings>) {
  // Plays the part of the server's storage. It is replaced and never mutated, so earlier answers
  // keep their content. The cast is needed because only some of the settings are given.
  let catalog = {
    theme: 'modern',
    logoUrl: null,
    banners: [],
    primaryColor: '#0a875d',
    accentColor: '#FFB81C',
    ...stored,
  } as unknown as CatalogSettings;
  // Reads the variable at the time of the call, so a later fetch gets the changes stored in
  // between.
  api.get.mockImplementation(async () => catalog);
  api.patch.mockImplementation(async (_path: string, changes: CatalogPatch) => {
    catalog = { ...catalog, ...(changes as Partial<CatalogSettings>) };
    return catalog;
  });
  // When the list is full, `slice` drops the new banner from `banners`, but the answer still
  // carries it as `banner`. With a to h stored, uploading i returns a to h as the list.
  api.upload.mockImplementation(async (path: string, { name }: File) => {
    const added = banner(name);
    const isLogo = path === '/catalog/logo';
    catalog = isLogo
      ? { ...catalog, logoUrl: added.imageUrl }
      : { ...catalog, banners: [...catalog.banners, added].slice(0, maxBanners) };
    return isLogo ? { logoUrl: catalog.logoUrl } : { banner: added, banners: catalog.banners };
  });

  const client = createQueryClient();
  // Filling the cache before rendering makes the page complete at once, so tests can query it
  // without waiting.
  client.setQueryData(catalogQuery.queryKey, catalog);
  render(
    <MemoryRouter>
      <QueryClientProvider client={client}>
        <ConfirmProvider>
          <Page />
        </ConfirmProvider>
      </QueryClientProvider>
    </MemoryRouter>,
  );
  return client;
}

/**
 * Null when the page shows no save button, which the tests take as the sign that there is nothing
 * to save.
 */
const saveButton = () => screen.queryByRole<HTMLButtonElement>('button', { name: 'Salvar' });

test('new banners join those that are being changed, as many as there is room for', async () => {
  open({ banners: ['a', 'b', 'c', 'd', 'e', 'f'].map(banner) });
  // Makes an unsaved change, b before a, that the uploads must not undo.
  await userEvent.click(screen.getByRole('button', { name: 'Mover para baixo o banner 1' }));

  // The upload waits until the test calls `arrive`. Until then, saving must be disabled, or the new banner would be
  // missing from the saved list.
  const send = api.upload.getMockImplementation();
  // Becomes the promise's resolver only when the first upload starts, so it must not be called
  // before that.
  let arrive = () => {};
  // Only the first upload is held back. The second one uses the normal implementation again.
  api.upload.mockImplementationOnce(async (...file) => {
    await new Promise<void>((resolve) => {
      arrive = resolve;
    });
    return send?.(...file);
  });
  // Six of eight places are taken, so of these five files only g and h are sent.
  await userEvent.upload(
    screen.getByLabelText('Arquivos dos banners'),
    ['g', 'h', 'i', 'j', 'k'].map((name) => image(name)),
  );
  expect(await screen.findByText('Enviando 1 de 2...')).toBeTruthy();
  // The button is marked with `aria-disabled`, so the test matches that attribute.
  expect(saveButton()?.matches('[aria-disabled=true]')).toBe(true);
  arrive();

  await waitFor(() => expect(toast.success).toHaveBeenCalledWith('2 banners adicionados!'));
  await waitFor(() => expect(saveButton()?.matches('[aria-disabled=true]')).toBe(false));
  await userEvent.click(screen.getByRole('button', { name: 'Salvar' }));
  await waitFor(() => expect(api.patch).toHaveBeenCalledOnce());
  const [, { banners, ...others }] = api.patch.mock.calls[0] ?? [];
  // The swapped a and b are kept, and the new banners stand at the end in the order they were
  // picked.
  expect(banners.map(({ id }: CatalogBanner) => id).join('')).toBe('bacdefgh');
  // Only the changed field is sent, so saving doesn't overwrite other settings.
  expect(others).toEqual({});
});

test('a banner finds no room where another device took the last, and some once one is removed', async () => {
  open({ banners: [...'abcdefg'].map(banner) });
  // Calls the mocked server directly, as another device would. The server now has eight banners,
  // while the page still knows of seven and believes there is room for one.
  await api.upload('/catalog/banners', image('h'));
  const picker = screen.getByLabelText('Arquivos dos banners');
  await userEvent.upload(picker, image('i'));
  await waitFor(() => expect(toast.error).toHaveBeenCalledWith(noRoomForBanner));
  // The form takes over the server's list as saved, so the refused upload leaves no unsaved
  // change.
  expect(saveButton()).toBeNull();

  // Banner 8 is h, which the page learned of from the answer to the refused upload.
  await userEvent.click(await screen.findByRole('button', { name: 'Remover banner 8' }));
  // The removal isn't saved yet, so the server is still full and leaves i out of its list. The
  // form has seven banners and can take it.
  await userEvent.upload(picker, image('i'));
  await waitFor(() => expect(toast.success).toHaveBeenCalledWith('Banner adicionado!'));
  await userEvent.click(screen.getByRole('button', { name: 'Salvar' }));
  await waitFor(() => expect(api.patch).toHaveBeenCalledOnce());
  const [, { banners }] = api.patch.mock.calls[0] ?? [];
  expect(banners.map(({ id }: CatalogBanner) => id).join('')).toBe('abcdefgi');
});

test('banners that wait go on when the page is left', async () => {
  open({});
  const send = api.upload.getMockImplementation();
  // Unmounts the page during the first upload. The loop must still send b and c and report all
  // three.
  api.upload.mockImplementation(async (path: string, file: File) => {
    if (file.name === 'a') cleanup();
    return send?.(path, file);
  });
  await userEvent.upload(
    screen.getByLabelText('Arquivos dos banners'),
    ['a', 'b', 'c'].map((name) => image(name)),
  );
  await waitFor(() => expect(toast.success).toHaveBeenCalledWith('3 banners adicionados!'));
});

test('one wrong file among banners keeps all of them from being sent', async () => {
  open({});
  const picker = screen.getByLabelText('Arquivos dos banners');
  // Without `applyAccept: false`, user-event would drop the GIF because of the input's `accept`,
  // and the check in the code would never run.
  await userEvent.upload(picker, [image('a'), image('b.gif', 'image/gif')], {
    applyAccept: false,
  });
  expect(toast.error).toHaveBeenCalledWith('"b.gif" não é uma imagem JPG, PNG ou WEBP.');
  expect(api.upload).not.toHaveBeenCalled();
});

test('an image may have 10 MB, and not a byte more', () => {
  // Overrides the size that the file reports, so no 10 MB of data have to be created.
  const ofSize = (size: number) => Object.defineProperty(image('foto'), 'size', { value: size });
  expect(checkCatalogImage(ofSize(maxImageBytes))).toBeUndefined();
  expect(checkCatalogImage(ofSize(maxImageBytes + 1))).toMatch(/maior que 10 MB/);
});

test('a new logo is there at once, also in place of one that was to be removed', async () => {
  open({ logoUrl: 'https://loja.example/old.webp' });
  // This removal is only a change in the form. The upload that follows must replace it.
  await userEvent.click(screen.getByRole('button', { name: 'Remover logotipo' }));
  expect(saveButton()).not.toBeNull();
  await userEvent.upload(screen.getByLabelText('Arquivo do logotipo'), image('new'));
  const logo = await screen.findByRole<HTMLImageElement>('img', { name: 'Logotipo atual' });
  expect(logo.src).toBe('https://loja.example/new.webp');
  // The new logo is already stored, so neither it nor the earlier removal is left to save.
  await waitFor(() => expect(saveButton()).toBeNull());
});

test('a colour counts once its code is complete, and can be darkened until white is read on it', async () => {
  open({});
  const field = within(screen.getByRole('group', { name: 'Cor principal' }));
  const code = field.getByLabelText<HTMLInputElement>('Código');
  await userEvent.clear(code);
  // Four digits are not a complete colour, so the field is marked invalid and the form keeps the
  // last valid value. The two digits typed later complete it.
  await userEvent.type(code, 'facc');
  expect(code.getAttribute('aria-invalid')).toBe('true');
  expect(saveButton()).toBeNull();
  await userEvent.type(code, '15');
  const preview = screen.getByRole('img', { name: 'Prévia do catálogo novo' });
  expect(preview.style.getPropertyValue('--primary')).toBe('#FACC15');

  await userEvent.click(field.getByRole('button', { name: 'Usar um tom mais escuro' }));
  // The exact shade isn't tested, only that the warning is gone and that field and preview show
  // the same colour.
  expect(field.queryByText('Contraste baixo com texto branco')).toBeNull();
  expect(code.value).toBe(preview.style.getPropertyValue('--primary'));
});
