// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, expect, test, vi } from 'vitest';
import { CommandMenu, type CommandMenuProps } from './CommandMenu.tsx';
import { type CommandGroup, type CommandItem, rankCommands } from './commands.ts';

// A menu left mounted would also answer the Ctrl+K of the next test.
afterEach(cleanup);

/**
 * The id equals the label unless `rest` replaces it, so a filter sees values such as
 * 'Vendas__Vendas'.
 */
const item = (label: string, rest: Partial<CommandItem> = {}): CommandItem => ({
  id: label,
  label,
  onSelect: () => {},
  ...rest,
});

const groups: CommandGroup[] = [
  { heading: 'Ações', items: [item('Nova venda'), item('Novo produto'), item('Abrir caixa')] },
  { heading: 'Telas', items: [item('Estoque', { disabled: true }), item('Vendas')] },
];

/**
 * Waits for the focus, because the dialog moves it only after opening, and `userEvent.keyboard`
 * types into whatever has it.
 */
async function openMenu(props: Partial<CommandMenuProps> = {}) {
  render(<CommandMenu groups={groups} {...props} />);
  pressModK();
  const search = screen.getByRole('combobox');
  await waitFor(() => expect(document.activeElement).toBe(search));
}

/**
 * Returns false if a listener prevented the default, and true otherwise.
 */
const pressModK = () => fireEvent.keyDown(document.body, { key: 'k', ctrlKey: true });
const options = () => screen.queryAllByRole('option').map(({ textContent }) => textContent);
/**
 * Throws unless exactly one option is selected, so each use also checks that there is a single
 * highlight.
 */
const highlighted = () => screen.getByRole('option', { selected: true }).textContent;

test('a search hides what scores 0 and puts the best match first, with its group', () => {
  // Items that aren't listed score 0. Vendas scores 1 against 0.4, which moves its group ahead of
  // Ações.
  const scores: Record<string, number> = { 'Nova venda__Nova venda': 0.4, Vendas__Vendas: 1 };
  const found = rankCommands(groups, 'venda', (value) => scores[value] ?? 0);
  expect(found.map(({ heading, items }) => [heading, items.map(({ label }) => label)])).toEqual([
    ['Telas', ['Vendas']],
    ['Ações', ['Nova venda']],
  ]);
  // An empty search never asks the filter, so both groups stay although it would score everything
  // 0.
  expect(rankCommands(groups, '', () => 0)).toHaveLength(2);
});

test('every word must be found in the label or the keywords, whatever the accents', () => {
  const places = [{ heading: 'Telas', items: [item('Vender', { keywords: ['Balcão', 'PDV'] })] }];
  const finds = (search: string) => rankCommands(places, search).length === 1;
  // 'balcao pdv' finds its words in two different keywords. In 'balcao caixa', the second word is
  // found nowhere, and that hides the item.
  expect(['vend', 'balcao pdv', 'balcao caixa'].map(finds)).toEqual([true, true, false]);
});

test('the keyboard does it all: the highlight goes round and skips what is disabled', async () => {
  const log: string[] = [];
  await openMenu({
    groups: [
      ...groups,
      { heading: 'Fim', items: [item('Ajuda', { onSelect: () => log.push('ajuda') })] },
    ],
    onOpenChange: (open) => log.push(open ? 'opened' : 'closed'),
  });
  expect(highlighted()).toBe('Nova venda');
  await userEvent.keyboard('{ArrowUp}');
  expect(highlighted()).toBe('Ajuda');
  // From Ajuda, the four steps reach Nova venda, Novo produto, Abrir caixa and then Vendas,
  // because Estoque is disabled.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{ArrowDown}{ArrowDown}');
  expect(highlighted()).toBe('Vendas');
  await userEvent.keyboard('{ArrowDown}{Enter}');
  // The menu closes before the action runs, so an action that opens something else isn't followed
  // by the closing.
  expect(log).toEqual(['opened', 'closed', 'ajuda']);
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('typing filters, tells the caller and ends in a word when nothing is left', async () => {
  const onSearchChange = vi.fn();
  await openMenu({ onSearchChange, emptyText: 'Nada por aqui' });
  await userEvent.keyboard('venda');
  // Vendas begins with the search and scores 1, while Nova venda only contains it and scores 0.5.
  // Their groups swap places accordingly.
  expect(options()).toEqual(['Vendas', 'Nova venda']);
  await userEvent.keyboard('x');
  expect(options()).toEqual([]);
  expect(screen.queryByText('Telas')).toBeNull();
  expect(screen.getByText('Nada por aqui')).toBeDefined();
  expect(onSearchChange).toHaveBeenLastCalledWith('vendax');
});

test('a caller that owns the state decides alone', async () => {
  const onOpenChange = vi.fn();
  await openMenu({ open: true, onOpenChange });
  await userEvent.keyboard('{Escape}');
  // The menu is open from the start, so the Ctrl+K in `openMenu` already asks to close it. Escape
  // asks a second time, and the dialog stays because `open` is still true.
  expect(onOpenChange.mock.calls).toEqual([[false], [false]]);
  expect(screen.getByRole('dialog')).toBeDefined();
});

test('without its hotkey the menu leaves Ctrl+K to the browser', () => {
  render(<CommandMenu groups={groups} hotkey={false} />);
  // True means that nothing prevented the default, so the browser's own shortcut still works.
  expect(pressModK()).toBe(true);
  expect(screen.queryByRole('dialog')).toBeNull();
});
