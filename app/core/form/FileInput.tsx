import type { ComponentProps } from 'react';

interface FileInputProps extends Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange'> {
  onPick: (files: [File, ...File[]]) => void;
}

/** Lets the user choose files. The input is invisible: a button opens it by calling `click` on its `ref`. */
export function FileInput({ onPick, ...input }: FileInputProps) {
  return (
    <input
      hidden
      {...input}
      type="file"
      onChange={({ target }) => {
        const [first, ...others] = target.files ?? [];
        // Clears the input. Otherwise, browsers would report nothing if the user chooses the same file again.
        target.value = '';
        if (first) onPick([first, ...others]);
      }}
    />
  );
}
