import { Tooltip as Base } from '@base-ui/react/tooltip';
import type { ReactElement, ReactNode } from 'react';

export interface TooltipProps {
  content: ReactNode;
  side?: 'top' | 'right' | 'bottom' | 'left' | undefined;
  /** The element it explains, which must be able to take the focus. */
  children: ReactElement;
}

/** A short label for an icon. What it says must also be the control's accessible name. */
export function Tooltip({ content, side = 'top', children }: TooltipProps) {
  return (
    <Base.Root>
      <Base.Trigger delay={300} render={children} />
      <Base.Portal>
        <Base.Positioner side={side} sideOffset={6} collisionPadding={8} className="z-menu">
          <Base.Popup
            data-theme="dark"
            className="pop-in max-w-64 rounded-md bg-dark px-2.5 py-1.5 text-caption text-on-dark shadow-float inset-ring inset-ring-dark-line"
          >
            <Base.Arrow className="data-[side=bottom]:-top-1 data-[side=left]:-right-1 data-[side=right]:-left-1 data-[side=top]:-bottom-1">
              <span className="block size-2 rotate-45 rounded-[2px] bg-dark" />
            </Base.Arrow>
            {content}
          </Base.Popup>
        </Base.Positioner>
      </Base.Portal>
    </Base.Root>
  );
}
