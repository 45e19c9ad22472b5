import { Kbd, SearchInput } from '@torvi/ui';
import { type KeyboardEvent, type RefObject, useEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { type ProductSearch, searchFor } from '../productSearch.ts';

interface ProductSearchFieldProps {
  ref: RefObject<HTMLInputElement | null>;
  search: ProductSearch;
  onKeyDown: (event: KeyboardEvent<HTMLInputElement>) => void;
  /** Whether to display the keyboard shortcuts that focus this field. */
  showKeys?: boolean | undefined;
}

export function ProductSearchField({ ref, search, onKeyDown, showKeys }: ProductSearchFieldProps) {
  const text = useStore(search, ({ q }) => q);
  const hasFocus = useStore(search, (state) => state.hasFocus);
  const isEntered = useRef(false);
  // No blur event is fired if the field is removed, for example when the window size changes the layout.
  useEffect(() => () => search.setState({ hasFocus: false }), [search]);
  return (
    <div className="@container relative min-w-0 grow">
      <SearchInput
        ref={ref}
        aria-label="Buscar produto"
        placeholder="Buscar produto ou código"
        value={text}
        onChange={(q) => searchFor(search, { q })}
        onClear={() => ref.current?.focus()}
        onKeyDown={onKeyDown}
        // The tap that focuses the field also selects its text, so that typing replaces the last search.
        onPointerDown={() => {
          isEntered.current = !hasFocus;
        }}
        onClick={({ currentTarget }) => {
          const { selectionStart, selectionEnd } = currentTarget;
          if (isEntered.current && selectionStart === selectionEnd) currentTarget.select();
        }}
        onFocus={() => search.setState({ hasFocus: true })}
        onBlur={() => search.setState({ hasFocus: false })}
        className="[&>input]:border-transparent [&>input]:bg-dark-2 [&>input]:text-ellipsis [&>input:focus]:border-primary"
      />
      {showKeys && text === '' && !hasFocus && (
        <span
          aria-hidden="true"
          className="pointer-events-none absolute inset-y-0 right-3.5 flex items-center gap-1.5 @max-[20rem]:hidden"
        >
          <Kbd>/</Kbd>
          <Kbd>F2</Kbd>
        </span>
      )}
    </div>
  );
}
