// @vitest-environment happy-dom
import { render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { late, lateSheet } from './late.tsx';

const Greeting = () => 'Olá';

test('a placeholder stands in for code on its way, which is fetched anew after a failure', async () => {
  let attempts = 0;
  const Late = late(async () => {
    attempts += 1;
    if (attempts === 1) throw new Error('Sem conexão');
    return Greeting;
  }, 'Um momento');
  // The failure makes `late` forget its kept promise, so the render below starts a second attempt.
  await expect(Late.load()).rejects.toThrow('Sem conexão');

  render(<Late />);
  expect(screen.queryByText('Um momento')).not.toBeNull();
  expect(await screen.findByText('Olá')).not.toBeNull();
  // Rendering and the effect after it both call `load`, but they share one promise, so they add a
  // single attempt.
  expect(attempts).toBe(2);
});

/**
 * Keeps its note while `open` is false, since only its output disappears. An empty field after
 * reopening therefore shows that `lateSheet` mounted it anew.
 */
function NoteSheet({ open }: { open: boolean }) {
  const [note, setNote] = useState('');
  return open && <input value={note} onChange={(event) => setNote(event.target.value)} />;
}

test('a sheet starts afresh with each opening, and counts as closed when its code is missing', async () => {
  let isOnline = false;
  const Late = lateSheet(async () => {
    if (!isOnline) throw new Error('Sem conexão');
    return NoteSheet;
  });
  const onOpenChange = vi.fn();
  const { rerender } = render(<Late open onOpenChange={onOpenChange} />);
  await waitFor(() => expect(onOpenChange).toHaveBeenCalledWith(false));
  const show = (open: boolean) => rerender(<Late open={open} onOpenChange={onOpenChange} />);

  isOnline = true;
  // The mock doesn't change `open`, so the test closes the sheet itself. Loading starts again only
  // once `open` has gone from false to true.
  show(false);
  show(true);
  await userEvent.type(await screen.findByRole('textbox'), 'Sábado');
  show(false);
  show(true);
  expect(screen.getByRole<HTMLInputElement>('textbox').value).toBe('');
});
