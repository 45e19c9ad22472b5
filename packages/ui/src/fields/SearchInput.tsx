import { maxSearchLength } from '@torvi/contracts';
import { type RefObject, useRef } from 'react';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import XCircle from '~icons/ph/x-circle-fill';
import { IconButton } from '../buttons/IconButton.tsx';
import { Input, type InputProps } from './Input.tsx';

interface SearchInputProps extends Omit<InputProps, 'ref' | 'value' | 'onChange'> {
  ref?: RefObject<HTMLInputElement | null> | undefined;
  value: string;
  onChange: (text: string) => void;
  onClear?: (() => void) | undefined;
}

export function SearchInput({
  ref,
  value,
  onChange,
  onClear,
  placeholder = 'Buscar',
  ...rest
}: SearchInputProps) {
  const ownRef = useRef<HTMLInputElement>(null);
  const field = ref ?? ownRef;
  const clear = (
    <IconButton
      aria-label="Limpar busca"
      // The button never takes the focus. After a click, the field gets the focus, so that the user can type. After a
      // tap it doesn't, so that the phone's keyboard stays open or closed.
      onMouseDown={(event) => event.preventDefault()}
      onClick={({ nativeEvent }) => {
        onChange('');
        onClear?.();
        const isTouch = nativeEvent instanceof PointerEvent && nativeEvent.pointerType === 'touch';
        if (!isTouch) field.current?.focus();
      }}
    >
      <XCircle />
    </IconButton>
  );
  return (
    <Input
      type="search"
      enterKeyHint="search"
      autoComplete="off"
      maxLength={maxSearchLength}
      aria-label={placeholder}
      {...rest}
      ref={field}
      leading={<MagnifyingGlass />}
      trailing={value === '' ? null : clear}
      placeholder={placeholder}
      value={value}
      onChange={(event) => onChange(event.target.value)}
    />
  );
}
