// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { UploadedImage } from '@torvi/contracts';
import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { requestProductSuggestion } from '../api/assistant.ts';
import { deleteUpload } from '../api/uploads.ts';
import { uploadProductImage } from '../photos/uploadProductImage.ts';
import { AiSuggestionSheet } from './AiSuggestionSheet.tsx';

// Only the calls to the server are replaced. The sheet and useSuggestionPhoto are the real ones,
// so the tests cover how they deal with uploads that arrive late.
vi.mock('../api/uploads.ts', () => ({ deleteUpload: vi.fn() }));
vi.mock('../api/assistant.ts', () => ({ requestProductSuggestion: vi.fn() }));
vi.mock('../photos/uploadProductImage.ts', () => ({ uploadProductImage: vi.fn() }));

const uploaded = (id: string): UploadedImage => ({ id, url: `/${id}`, thumbUrl: '' });
const onApply = vi.fn();
/** Functions that complete the upload of a photo, by file name. */
let arrive: Record<string, () => void> = {};

beforeEach(() => {
  arrive = {};
  // Each upload stays pending until the test calls the function stored under the file's name. This
  // lets a test decide the order in which uploads finish.
  vi.mocked(uploadProductImage).mockImplementation(
    ({ name }) =>
      new Promise((resolve) => {
        arrive[name] = () => resolve(uploaded(name));
      }),
  );
  render(
    <QueryClientProvider client={new QueryClient()}>
      <Form />
    </QueryClientProvider>,
  );
});
afterEach(() => {
  // Unmounting can itself delete a photo through the sheet's reset, so it comes before the mocks
  // are reset. Otherwise such a call would be counted in the next test.
  cleanup();
  vi.resetAllMocks();
});

/**
 * Keeps `open` in real state, so that the dialog can disappear and the tests can wait for that.
 */
function Form() {
  const [open, setOpen] = useState(true);
  return <AiSuggestionSheet open={open} onOpenChange={setOpen} state="ready" onApply={onApply} />;
}

const choose = (name: string) =>
  fireEvent.change(screen.getByLabelText('Escolher da galeria'), {
    target: { files: [new File(['photo'], name, { type: 'image/jpeg' })] },
  });
const generateButton = () =>
  screen.getByRole<HTMLButtonElement>('button', { name: 'Gerar cadastro' });
const deleted = () => vi.mocked(deleteUpload).mock.calls.flat();

test('the photo on screen is the one that is described, however late another one arrives', async () => {
  vi.mocked(requestProductSuggestion).mockResolvedValue({ name: 'Legging' });
  choose('slow');
  await userEvent.click(screen.getByRole('button', { name: 'Remover foto' }));
  choose('chosen');
  // The new photo is on screen but still uploading, which blocks the button.
  expect(generateButton().matches('[aria-disabled=true]')).toBe(true);
  arrive['chosen']?.();
  arrive['slow']?.();
  // "slow" no longer matches the current preview when it arrives, so its upload is deleted instead
  // of shown.
  await waitFor(() => expect(deleted()).toEqual(['slow']));

  await userEvent.click(generateButton());
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(vi.mocked(requestProductSuggestion).mock.calls[0]?.[0]).toEqual({
    mode: 'full',
    mediaId: 'chosen',
  });
  expect(onApply.mock.calls).toEqual([[{ name: 'Legging' }, uploaded('chosen')]]);
  // Still only "slow": the hand-over keeps the reset on closing from deleting the photo that the
  // form has received.
  expect(deleted()).toEqual(['slow']);
});

test('closing takes back the photo, also one that is still on its way', async () => {
  choose('slow');
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  // The reset has already run, so no photo is current and the late upload has to be deleted.
  arrive['slow']?.();
  await waitFor(() => expect(deleted()).toEqual(['slow']));
});

test('a failure keeps the sheet open with what was typed', async () => {
  vi.mocked(requestProductSuggestion).mockRejectedValue(new Error('Não reconhecemos o produto.'));
  const words = screen.getByLabelText<HTMLTextAreaElement>('Descreva o produto');
  await userEvent.type(words, 'le ');
  // "le " has three characters but only two after trimming, one too few. The full "le gging" has
  // eight.
  expect(generateButton().matches('[aria-disabled=true]')).toBe(true);
  await userEvent.type(words, 'gging');
  await userEvent.click(generateButton());
  expect((await screen.findByRole('alert')).textContent).toBe('Não reconhecemos o produto.');
  expect(words.value).toBe('le gging');
  expect(onApply).not.toHaveBeenCalled();
});
