/*
 * The whole tile is a label around a visually hidden file input, so pressing it anywhere opens the
 * browser's own picker. `from` picks the icon and, for the camera, asks for the rear one through
 * `capture`. A choice runs through `choose`, which hands plain files to `onFiles`; nothing is kept
 * or checked here, and `accept` merely guides the picker.
 */
import { IconTile } from '@torvi/ui';
import type { ChangeEvent } from 'react';
import Camera from '~icons/ph/camera-fill';
import Images from '~icons/ph/images-fill';

interface PhotoSourceProps {
  from: 'camera' | 'gallery';
  multiple?: boolean | undefined;
  title: string;
  description?: string | undefined;
  onFiles: (files: File[]) => void;
}

/** Shows a large button that opens the camera or the gallery. */
export function PhotoSource({ from, multiple, title, description, onFiles }: PhotoSourceProps) {
  function choose({ currentTarget: picker }: ChangeEvent<HTMLInputElement>) {
    // Copied before the reset below, because clearing the input can also empty its `FileList`. A
    // null list becomes an empty array.
    const files = Array.from(picker.files ?? []);
    // Reset, so that choosing the same file again triggers a change event.
    picker.value = '';
    if (files.length > 0) onFiles(files);
  }

  return (
    <label className="flex min-h-18 cursor-pointer items-center gap-3 rounded-xl p-3 inset-ring inset-ring-line-strong transition-[background-color,scale] duration-fast hover:bg-surface-2 active:scale-[0.985] active:duration-press has-focus-visible:outline-2 has-focus-visible:outline-focus has-focus-visible:outline-offset-2 motion-reduce:active:scale-100">
      <input
        type="file"
        accept="image/*"
        capture={from === 'camera' ? 'environment' : undefined}
        multiple={multiple}
        onChange={choose}
        className="sr-only"
      />
      <IconTile>{from === 'camera' ? <Camera /> : <Images />}</IconTile>
      <span>
        <span className="block font-semibold">{title}</span>
        {description && <span className="block text-caption text-ink-3">{description}</span>}
      </span>
    </label>
  );
}
