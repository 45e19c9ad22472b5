import { maxSearchLength } from '@torvi/contracts';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import XCircle from '~icons/ph/x-circle-fill';
import { IconButton } from '../buttons/IconButton.tsx';
import { Input, type InputProps } from './Input.tsx';

interface SearchInputProps extends Omit<InputProps, 'value' | 'onChange'> {
  value: string;
  onChange: (text: string) => void;
  onClear?: (() => void) | undefined;
}

export function SearchInput({
  value,
  onChange,
  onClear,
  placeholder = 'Buscar',
  ...rest
}: SearchInputProps) {
  const clear = (
    <IconButton
      aria-label="Limpar busca"
      onClick={() => {
        onChange('');
        onClear?.();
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
      leading={<MagnifyingGlass />}
      trailing={value === '' ? null : clear}
      placeholder={placeholder}
      value={value}
      onChange={(event) => onChange(event.target.value)}
    />
  );
}
