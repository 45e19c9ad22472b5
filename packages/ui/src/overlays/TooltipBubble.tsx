/*
 * Draws a tooltip's bubble beside an element that is already on the page, without a trigger of its
 * own. The root is permanently `open`, so mounting shows the bubble and unmounting removes it.
 * When Base UI asks for a change, such as on Escape, only `onClose` runs, and the parent must then
 * stop rendering the bubble.
 */
import { Tooltip as Base } from '@base-ui/react/tooltip';
import type { ReactNode } from 'react';

interface TooltipBubbleProps {
  anchor: Element;
  content: ReactNode;
  side: 'top' | 'right' | 'bottom' | 'left';
  onClose: () => void;
}

export function TooltipBubble({ anchor, content, side, onClose }: TooltipBubbleProps) {
  return (
    <Base.Root open onOpenChange={onClose}>
      <Base.Portal>
        <Base.Positioner
          anchor={anchor}
          side={side}
          sideOffset={6}
          collisionPadding={8}
          className="pointer-events-none z-menu"
        >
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
