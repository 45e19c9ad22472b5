import { Kbd, SearchInput } from '@torvi/ui';
import { type KeyboardEvent, type RefObject, useRef, useState } from 'react';

interface ProductSearchFieldProps {
  ref: RefObject<HTMLInputElement | null>;
  value: string;
  onChange: (text: string) => void;
  onKeyDown: (event: KeyboardEvent<HTMLInputElement>) => void;
  onFocusChange: (hasFocus: boolean) => void;
  /** Names the keys that lead here. */
  showKeys?: boolean | undefined;
}

export function ProductSearchField({
  ref,
  value,
  onChange,
  onKeyDown,
  onFocusChange,
  showKeys,
}: ProductSearchFieldProps) {
  const [hasFocus, setFocus] = useState(false);
  const isEntered = useRef(false);
  const changeFocus = (isFocused: boolean) => {
    setFocus(isFocused);
    onFocusChange(isFocused);
  };
  return (
    <div className="@container relative min-w-0 grow">
      <SearchInput
        ref={ref}
        aria-label="Buscar produto"
        placeholder="Buscar produto ou código"
        value={value}
        onChange={onChange}
        onClear={() => ref.current?.focus()}
        onKeyDown={onKeyDown}
        // A tap that leads here selects the last search, so that the next one replaces it.
        onPointerDown={() => {
          isEntered.current = !hasFocus;
        }}
        onClick={({ currentTarget }) => {
          const { selectionStart, selectionEnd } = currentTarget;
          if (isEntered.current && selectionStart === selectionEnd) currentTarget.select();
        }}
        onFocus={() => changeFocus(true)}
        onBlur={() => changeFocus(false)}
        className="[&>input]:border-transparent [&>input]:bg-dark-2 [&>input]:text-ellipsis [&>input:focus]:border-primary"
      />
      {showKeys && value === '' && !hasFocus && (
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
