import { cx } from '@torvi/ui';
import { readableTextColor } from '../shared/colors.ts';

interface StorePreviewAvatarProps {
  name: string;
  logoUrl: string | null;
  primary: string;
  /** Classes that set width and height. */
  className?: string;
}

/** Shows the store's logo in a circle, or its initial on the primary colour if there is no logo. */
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
