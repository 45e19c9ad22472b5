// @vitest-environment happy-dom
import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { remountOnOpen } from './remountOnOpen.tsx';

const RenameSheet = remountOnOpen(
  ({ open, name }: { open: boolean; name: string }) => {
    // Reads `name` only when the component mounts, so the field's text shows whether the wrapper
    // mounted it anew or kept it.
    const [typed, setTyped] = useState(name);
    return (
      <section aria-label={`${open ? 'Aberta' : 'Fechada'}: ${name}`}>
        <input value={typed} onChange={(event) => setTyped(event.target.value)} />
      </section>
    );
  },
  ({ name }) => name,
);

test('a sheet begins afresh for each opening and thing, and stays as it was while it closes', async () => {
  // No opening has happened yet, so the wrapper renders nothing, not even a closed sheet.
  const { rerender } = render(<RenameSheet open={false} name="" />);
  expect(screen.queryByRole('textbox')).toBeNull();
  const typed = () => screen.getByRole<HTMLInputElement>('textbox').value;

  rerender(<RenameSheet open name="Tops" />);
  await userEvent.type(screen.getByRole('textbox'), ' novos');
  // Clears the name in the same step as closing. The wrapper keeps its last props and changes only
  // `open`, so "Tops" and the typed text remain.
  rerender(<RenameSheet open={false} name="" />);
  expect(screen.getByRole('region', { name: 'Fechada: Tops' })).toBeDefined();
  expect(typed()).toBe('Tops novos');

  rerender(<RenameSheet open name="Tops" />);
  expect(typed()).toBe('Tops');
  // The sheet is still open, but its subject differs, so the opening count goes from 2 to 3 and
  // the new key discards the state.
  rerender(<RenameSheet open name="Shorts" />);
  expect(typed()).toBe('Shorts');
});
