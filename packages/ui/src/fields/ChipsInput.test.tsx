// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { ChipsInput, type ChipsInputProps } from './ChipsInput.tsx';
import { Field } from './Field.tsx';

afterEach(cleanup);

/**
 * Holds the list in state, because `ChipsInput` shows only the chips that come back to it as
 * `value`.
 */
function Values({ initial, ...props }: Partial<ChipsInputProps> & { initial: string[] }) {
  const [value, setValue] = useState(initial);
  return <ChipsInput aria-label="Valores" {...props} value={value} onChange={setValue} />;
}

const field = () => screen.getByRole<HTMLInputElement>('textbox', { name: 'Valores' });
const chips = () =>
  screen
    .queryAllByRole('button', { name: /^Remover / })
    .map((button) => button.getAttribute('aria-label')?.replace('Remover ', ''));

// In the fourth case, the first Backspace empties the text and the second removes "M". In the
// last, two of the five key events clear "GG"; the other three are repeats on an empty text, so
// "M" stays.
test.each([
  { what: 'one by one', keys: 'G{Enter}GG,XG;', after: ['P', 'M', 'G', 'GG', 'XG'] },
  { what: 'twice', keys: 'm{Enter}', after: ['P', 'M'] },
  { what: 'and left', keys: ' G {Tab}', after: ['P', 'M', 'G'] },
  { what: 'and taken back', keys: 'G{Backspace}{Backspace}', after: ['P'] },
  { what: 'and cleared with the key held down', keys: 'GG{Backspace>5/}', after: ['P', 'M'] },
])('values typed $what', async ({ keys, after }) => {
  render(<Values initial={['P', 'M']} />);
  await userEvent.type(field(), keys);
  expect(chips()).toEqual(after);
  // Holds for the duplicate "m" too: it adds no chip, but the text is still cleared.
  expect(field().value).toBe('');
});

// The first text has 41 characters, one more than a chip may have by default. Cut like a single
// value, it would end in "5" instead of "52".
test.each([
  {
    what: 'a list longer than one value may be',
    text: 'U, 34, 36, 38, 40, 42, 44, 46, 48, 50, 52',
    last: '52',
    count: 13,
  },
  { what: 'lines of a spreadsheet', text: 'G\r\nGG\r\n', last: 'GG', count: 4 },
  { what: 'a value in several cases', text: 'G; GG, g', last: 'GG', count: 4 },
  { what: 'nothing but signs', text: ' ,; ', last: 'M', count: 2 },
])('$what can be pasted', async ({ text, last, count }) => {
  render(<Values initial={['P', 'M']} />);
  await userEvent.click(field());
  await userEvent.paste(text);
  expect([chips().at(-1), chips().length]).toEqual([last, count]);
});

// A comma between digits is ambiguous. "34,36,38" is split because a number stands between two
// commas, "23/24,25/26" because the comma stands between two pairs. "37,5/38,5" fits neither
// pattern and stays whole.
test.each([
  { text: '37,5', values: ['37,5'] },
  { text: '34,36,38', values: ['34', '36', '38'] },
  { text: '23/24', values: ['23/24'] },
  { text: '23/24,25/26', values: ['23/24', '25/26'] },
  { text: '23/24,25/26,27/28', values: ['23/24', '25/26', '27/28'] },
  { text: '37,5/38,5', values: ['37,5/38,5'] },
  { text: '37, 37,5, 38', values: ['37', '37,5', '38'] },
  { text: '0,75 l,1,5 l', values: ['0,75 l', '1,5 l'] },
  { text: '1,40 x 2,20', values: ['1,40 x 2,20'] },
  { text: '1,40 x 2,20;21x29,7;', values: ['1,40 x 2,20', '21x29,7'] },
])('"$text" is $values, typed as well as pasted', async ({ text, values }) => {
  render(<Values initial={[]} />);
  await userEvent.type(field(), `${text}{Enter}`);
  expect(chips()).toEqual(values);
  // With both fields on the page, `field()` would find two matches and throw.
  cleanup();
  render(<Values initial={[]} />);
  await userEvent.click(field());
  await userEvent.paste(text);
  // A single value such as "37,5" is pasted as plain text and becomes a chip only when the field
  // loses the focus.
  await userEvent.tab();
  expect(chips()).toEqual(values);
});

function RequiredValues() {
  const [value, setValue] = useState<string[]>([]);
  return (
    <Field label="Valores" required>
      {(control) => <ChipsInput {...control} value={value} onChange={setValue} />}
    </Field>
  );
}

test('a field that asks for values is filled in once it has one', async () => {
  render(<RequiredValues />);
  fireEvent.invalid(field());
  expect(screen.getByRole('alert').textContent).toBe('Preencha este campo.');
  await userEvent.type(field(), 'P{Enter}');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a full list takes no more, and its chips keep to their form', async () => {
  render(<Values initial={[]} max={2} maxLength={4} transform={(text) => text.toLowerCase()} />);
  await userEvent.type(field(), 'Fitness');
  await userEvent.click(screen.getByRole('button', { name: 'Adicionar' }));
  // The paste below goes to the focused element, so the click must not move the focus to the
  // button.
  expect(document.activeElement).toBe(field());
  await userEvent.paste('VERÃO,praia');
  // "VERÃO" is cut to four characters, then lowercased. It fills the second place, so "praia" is
  // dropped.
  expect(chips()).toEqual(['fitn', 'verã']);
  expect(screen.queryByRole('textbox')).toBeNull();
  expect(screen.getByText('Limite de 2')).toBeDefined();
});
