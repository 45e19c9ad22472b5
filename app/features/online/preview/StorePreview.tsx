import { cx, useWidth } from '@torvi/ui';
import { PREVIEW_BASE_WIDTH, type StoreLook, StorePreviewMockup } from './StorePreviewMockup.tsx';

interface StorePreviewProps extends StoreLook {
  className?: string | undefined;
}

/** Shows a drawing of the catalogue on a phone, in the store's own colours. `storeLook` returns the props for it. */
export function StorePreview({ className, ...look }: StorePreviewProps) {
  const [measure, width] = useWidth();
  return (
    <div
      ref={measure}
      className={cx(
        'k:relative k:mx-auto k:aspect-9/17 k:w-full k:max-w-55 k:overflow-hidden',
        className,
      )}
    >
      <div
        className="absolute top-0 left-0 origin-top-left"
        style={{ scale: String(width / PREVIEW_BASE_WIDTH || 1) }}
      >
        <StorePreviewMockup {...look} />
      </div>
    </div>
  );
}
