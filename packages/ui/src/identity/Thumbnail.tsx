import { initialsOf } from '@torvi/contracts';
import { useState } from 'react';
import { cx } from '../lib/cx.ts';
import { initialsClasses, pictureClasses } from './markClasses.ts';

const cornerClasses = {
  lg: 'k:rounded-lg',
  xl: 'k:rounded-xl',
  '2xl': 'k:rounded-2xl',
};

interface ThumbnailProps {
  name: string;
  src?: string | null | undefined;
  /**
   * Width and height in pixels. `fill`: as large as the container, with initials in the size of the surrounding text.
   */
  size?: number | 'fill' | undefined;
  rounded?: keyof typeof cornerClasses | undefined;
  className?: string | undefined;
}

/** Shows a product's picture. Without one, or if it can't be loaded, shows the product's initials. */
export function Thumbnail({ name, src, size = 48, rounded = 'xl', className }: ThumbnailProps) {
  const [unreadable, setUnreadable] = useState<string>();
  const isFilling = size === 'fill';
  const box = isFilling ? undefined : { width: size, height: size };
  const classes = cx('k:shrink-0', isFilling && 'k:size-full', cornerClasses[rounded], className);
  if (src && src !== unreadable) {
    return (
      <img
        src={src}
        alt=""
        loading="lazy"
        decoding="async"
        onError={() => setUnreadable(src)}
        style={box}
        className={cx(pictureClasses, classes)}
      />
    );
  }

  return (
    <span
      aria-hidden="true"
      className={cx(initialsClasses, 'k:bg-primary-soft k:text-primary-strong', classes)}
      style={isFilling ? undefined : { ...box, fontSize: Math.max(11, size * 0.3) }}
    >
      {initialsOf(name)}
    </span>
  );
}
