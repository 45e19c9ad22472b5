import type { ComponentProps } from 'react';

interface FileInputProps extends Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange'> {
  onPick: (files: [File, ...File[]]) => void;
}

/** Asks the device for files. It can't be seen itself: a button opens it with `click` of its `ref`. */
export function FileInput({ onPick, ...input }: FileInputProps) {
  return (
    <input
      hidden
      {...input}
      type="file"
      onChange={({ target }) => {
        const [first, ...others] = target.files ?? [];
        // The same file may be chosen again.
        target.value = '';
        if (first) onPick([first, ...others]);
      }}
    />
  );
}
