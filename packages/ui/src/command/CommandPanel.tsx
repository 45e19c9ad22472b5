/*
 * Shows a search field above grouped results and handles the keys for both while the focus stays
 * in the field. Typed text becomes the search state, `rankCommands` turns it into the visible
 * groups, and `choicesOf` flattens these into the enabled items that the arrow keys step through.
 * The highlight is stored as an id and looked up among those items on each render, so it falls
 * back to the first one when its item disappears. Enter and a click on a row both end in
 * `onChoose`, and closing the menu is left to the caller.
 */
import {
  type KeyboardEvent,
  memo,
  type ReactNode,
  type RefObject,
  startTransition,
  useId,
  useMemo,
  useRef,
  useState,
} from 'react';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import { Spinner } from '../buttons/Spinner.tsx';
import { Kbd } from '../cards/Kbd.tsx';
import { cx } from '../lib/cx.ts';
import { CommandRow } from './CommandRow.tsx';
import {
  type CommandFilter,
  type CommandGroup,
  type CommandItem,
  choicesOf,
  rankCommands,
} from './commands.ts';

/**
 * `isOpen` is read only by the memo comparison, not by `Panel`. The caller owns `searchField`,
 * because the dialog needs it to place the initial focus.
 */
export interface CommandPanelProps {
  groups: readonly CommandGroup[];
  filter?: CommandFilter | undefined;
  placeholder?: string | undefined;
  /** Text shown when nothing matches the search. */
  emptyText?: string | undefined;
  /** Tip at the left of the footer. */
  footer?: ReactNode;
  /**
   * Only adds a spinner. The results stay visible and can still be chosen.
   */
  loading?: boolean | undefined;
  /**
   * Called inside the same transition as the search state, so updates that the caller makes in it
   * have low priority too.
   */
  onSearchChange?: ((search: string) => void) | undefined;
  isOpen: boolean;
  searchField: RefObject<HTMLInputElement | null>;
  onChoose: (item: CommandItem) => void;
}

/**
 * Shows the search field and its results. Isn't rendered again while it closes, so that the last results stay visible
 * during the fade-out.
 */
export const CommandPanel = memo(Panel, (_shown, next) => !next.isOpen);

/**
 * While the menu is open, each render of the parent renders this again, even with equal props. A
 * new React key from the caller is what clears the search and the highlight.
 */
function Panel({
  groups,
  filter,
  placeholder = 'Buscar ação ou tela',
  emptyText = 'Nada encontrado.',
  footer,
  loading,
  onSearchChange,
  searchField,
  onChoose,
}: CommandPanelProps) {
  // Prefix for the DOM ids of the options, so that equal item ids in two menus don't clash.
  const listId = useId();
  const list = useRef<HTMLDivElement>(null);
  const [search, setSearch] = useState('');
  // An id and not the item itself, because the caller may pass new item objects on each render.
  const [highlightedId, setHighlightedId] = useState<string>();

  // Ranks again whenever `groups` or `filter` is a new object, so callers gain from passing stable
  // ones.
  const shown = useMemo(() => rankCommands(groups, search, filter), [groups, search, filter]);
  const choices = choicesOf(shown);
  // Undefined if there is no enabled item. The field then has no active descendant, and Enter does
  // nothing.
  const highlighted = choices.find(({ id }) => id === highlightedId) ?? choices[0];
  const optionId = (item: CommandItem) => `${listId}${item.id}`;

  // Updates the results with low priority, so that they never delay typing. The field keeps its own text.
  function changeSearch(text: string) {
    // The best match comes first, so a list that was scrolled down must return to the top.
    list.current?.scrollTo(0, 0);
    startTransition(() => {
      setSearch(text);
      // Without an id, the highlight goes to the first enabled result of the new search.
      setHighlightedId(undefined);
      onSearchChange?.(text);
    });
  }

  function moveHighlight(step: 1 | -1) {
    const at = choices.findIndex(({ id }) => id === highlighted?.id);
    // Wraps round at both ends. With 3 choices, down from index 2 gives 3 % 3 = 0, and up from
    // index 0 gives -1, which `at` reads as the last one. With no choices, the remainder is NaN
    // and `at` finds nothing.
    const next = choices.at((at + step) % choices.length);
    if (!next) return;
    setHighlightedId(next.id);
    // The row is already in the document, since moving the highlight only changes its attributes.
    // It can be scrolled to before the next render.
    document.getElementById(optionId(next))?.scrollIntoView({ block: 'nearest' });
  }

  /** Chooses the best result for the text in the field. Enter may come before the list of results is up to date. */
  function chooseFor(typed: string) {
    // If 'vendas' is typed while the results are still those for 'vend', the highlight belongs to
    // the old list. The text is then ranked again here, and its first enabled item is chosen.
    const upToDate = typed === search;
    const item = upToDate ? highlighted : choicesOf(rankCommands(groups, typed, filter))[0];
    if (item) onChoose(item);
  }

  function handleKey(event: KeyboardEvent<HTMLInputElement>) {
    // While an input method composes text, Enter and the arrow keys belong to its list of
    // suggestions.
    if (event.nativeEvent.isComposing) return;
    switch (event.key) {
      case 'ArrowDown':
        moveHighlight(1);
        break;
      case 'ArrowUp':
        moveHighlight(-1);
        break;
      case 'Enter':
        chooseFor(event.currentTarget.value);
        break;
      default:
        // Leaves before the default is prevented, so that all other keys keep typing and editing.
        return;
    }
    // Otherwise the up and down arrows would also move the caret within the field.
    event.preventDefault();
  }

  return (
    <>
      <div className="flex h-14 shrink-0 items-center gap-3 border-b border-line px-5">
        <MagnifyingGlass aria-hidden="true" className="size-5 shrink-0 text-ink-3" />
        <input
          ref={searchField}
          type="search"
          role="combobox"
          aria-label={placeholder}
          aria-expanded
          aria-controls={listId}
          aria-activedescendant={highlighted && optionId(highlighted)}
          autoComplete="off"
          autoCorrect="off"
          spellCheck={false}
          enterKeyHint="go"
          placeholder={placeholder}
          onChange={(event) => changeSearch(event.target.value)}
          onKeyDown={handleKey}
          className="h-full min-w-0 grow bg-transparent text-input outline-none placeholder:text-ink-3 placeholder-shown:[mask-image:linear-gradient(to_left,transparent,black_2rem)]"
        />
        {loading && <Spinner className="text-primary" />}
        <Kbd className="max-sm:hidden">Esc</Kbd>
      </div>

      <div
        ref={list}
        className="max-h-[min(70vh,32.5rem)] min-h-0 overflow-y-auto overscroll-contain p-2"
      >
        <output className="block text-center text-ink-2 not-empty:px-3 not-empty:py-8">
          {shown.length === 0 && emptyText}
        </output>
        <div role="listbox" id={listId} aria-label="Paleta de comandos">
          {shown.map(({ heading, items }) => (
            // biome-ignore lint/a11y/useSemanticElements: options in a fieldset are told as buttons.
            <div key={heading} role="group" aria-label={heading}>
              <p aria-hidden="true" className="px-3 pt-2 pb-1 text-micro uppercase text-ink-3">
                {heading}
              </p>
              {items.map((item) => (
                <CommandRow
                  key={item.id}
                  id={optionId(item)}
                  item={item}
                  isHighlighted={item === highlighted}
                  onPoint={() => setHighlightedId(item.id)}
                  onChoose={() => onChoose(item)}
                />
              ))}
            </div>
          ))}
        </div>
      </div>

      <footer
        className={cx(
          'flex h-11 shrink-0 items-center gap-4 border-t border-line px-5 text-caption text-ink-3',
          !footer && 'max-sm:hidden',
        )}
      >
        <div className="cut grow">{footer}</div>
        <span className="flex shrink-0 items-center gap-1 max-sm:hidden">
          <Kbd>↑</Kbd>
          <Kbd>↓</Kbd> navegar
        </span>
        <span className="flex shrink-0 items-center gap-1 max-sm:hidden">
          <Kbd>Enter</Kbd> abrir
        </span>
      </footer>
    </>
  );
}
