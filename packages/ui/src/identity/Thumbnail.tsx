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
  /** In pixels, or as large as its box. Initials then take the size of the text around. */
  size?: number | 'fill' | undefined;
  rounded?: keyof typeof cornerClasses | undefined;
  className?: string | undefined;
}

/** A product: its picture, or its initials until it has one, or where that can't be fetched. */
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
