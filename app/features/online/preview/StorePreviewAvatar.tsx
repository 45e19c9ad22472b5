import { cx } from '@torvi/ui';
import { readableTextColor } from '../shared/colors.ts';

interface StorePreviewAvatarProps {
  name: string;
  logoUrl: string | null;
  primary: string;
  /** Sets its size. */
  className?: string;
}

/** The store's logo in a circle, or its initial on its own colour. */
export function StorePreviewAvatar({ name, logoUrl, primary, className }: StorePreviewAvatarProps) {
  const classes = cx('k:shrink-0 k:rounded-full', className);
  if (logoUrl)
    return <img src={logoUrl} alt="" className={cx('bg-[#fff] object-contain', classes)} />;

  const [initial = ''] = name.trim();
  return (
    <span
      className={cx('grid place-items-center font-bold', classes)}
      style={{ backgroundColor: primary, color: readableTextColor(primary) }}
    >
      {initial.toLocaleUpperCase('pt-BR')}
    </span>
  );
}
