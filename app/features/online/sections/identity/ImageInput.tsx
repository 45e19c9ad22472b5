import type { ChangeEvent, Ref } from 'react';
import { CATALOG_IMAGE_TYPES } from './catalogImages.ts';

interface ImageInputProps {
  /** Its `click` opens the picker. */
  ref: Ref<HTMLInputElement>;
  label: string;
  multiple?: boolean;
  onPick: (images: File[]) => void;
}

/** Asks the device for pictures. It can't be seen itself. */
export function ImageInput({ ref, label, multiple, onPick }: ImageInputProps) {
  function pick({ currentTarget: input }: ChangeEvent<HTMLInputElement>) {
    const images = Array.from(input.files ?? []);
    // The same file can be chosen again.
    input.value = '';
    if (images.length > 0) onPick(images);
  }
  return (
    <input
      ref={ref}
      type="file"
      hidden
      multiple={multiple}
      accept={CATALOG_IMAGE_TYPES.join()}
      aria-label={label}
      onChange={pick}
    />
  );
}
