import { normalizeSearch } from '@torvi/contracts';
import type { ReactNode } from 'react';

export interface CommandItem {
  /** Unique within the menu. */
  id: string;
  label: string;
  icon?: ReactNode;
  /** Short text at the right: a section, a price, "Abre em outra aba". */
  hint?: string | undefined;
  /** Keyboard shortcut of the same action, with one array element for each key. */
  shortcut?: string | readonly string[] | undefined;
  keywords?: readonly string[] | undefined;
  disabled?: boolean | undefined;
  onSelect: () => void;
}

export interface CommandGroup {
  /** Title of the group, unique within the menu. */
  heading: string;
  items: readonly CommandItem[];
}

/**
 * Scores an item for a search: 0 hides the item, and higher scores come first. `value` is the item's label, two
 * underscores and its id.
 */
export type CommandFilter = (value: string, search: string, keywords: readonly string[]) => number;

/**
 * Returns the items that match the search, best match first. Equally good matches keep the given order. If the search
 * is empty, returns all items in the given order.
 */
export function rankCommands(
  groups: readonly CommandGroup[],
  search: string,
  filter: CommandFilter = matchWords,
): CommandGroup[] {
  const score = ({ label, id, keywords = [] }: CommandItem) =>
    search === '' ? 1 : filter(`${label}__${id}`, search, keywords);

  return groups
    .map(({ heading, items }) => {
      const matches = items
        .map((item) => ({ item, score: score(item) }))
        .filter((match) => match.score > 0)
        .sort((a, b) => b.score - a.score);
      return { heading, items: matches.map(({ item }) => item), best: matches[0]?.score ?? 0 };
    })
    .filter(({ items }) => items.length > 0)
    .sort((a, b) => b.best - a.best);
}

/** Returns the enabled items, in the order in which the arrow keys reach them. */
export function choicesOf(groups: readonly CommandGroup[]): CommandItem[] {
  return groups.flatMap(({ items }) => items).filter(({ disabled }) => !disabled);
}

function matchWords(value: string, search: string, keywords: readonly string[]): number {
  const label = normalizeSearch(value.replace(/__[^_]*$/, ''));
  const text = normalizeSearch([label, ...keywords].join(' '));
  const query = normalizeSearch(search);
  if (!query.split(' ').every((word) => text.includes(word))) return 0;
  return label.startsWith(query) ? 1 : 0.5;
}
