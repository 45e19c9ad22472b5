import { cx } from '@torvi/ui';
import { useState } from 'react';
import ImageBroken from '~icons/ph/image-broken';

interface PhotoPictureProps {
  url: string;
  className: string;
}

/** Shows a photo, or an icon if the file can't be read as an image. */
export function PhotoPicture({ url, className }: PhotoPictureProps) {
  const [unreadable, setUnreadable] = useState<string | null>(null);
  if (unreadable === url) {
    return (
      <span className={cx('grid place-items-center bg-surface-2 text-ink-3', className)}>
        <ImageBroken aria-hidden="true" className="size-8" />
      </span>
    );
  }
  return (
    <img
      src={url}
      alt=""
      decoding="async"
      onError={() => setUnreadable(url)}
      className={cx('bg-surface-2 outline -outline-offset-1 outline-ink/8', className)}
    />
  );
}
