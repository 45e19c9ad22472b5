import {
  cloneElement,
  type FocusEvent,
  type HTMLAttributes,
  type PointerEvent,
  type ReactElement,
  type ReactNode,
  useEffect,
  useRef,
  useState,
} from 'react';
import { late } from '../lib/late.tsx';

const TooltipBubble = late(async () => (await import('./TooltipBubble.tsx')).TooltipBubble);

/** Loads the code of tooltips in advance, so that the first tooltip appears without delay. */
export const loadTooltips = TooltipBubble.load;

const delayMs = 300;

export interface TooltipProps {
  content: ReactNode;
  side?: 'top' | 'right' | 'bottom' | 'left' | undefined;
  /** Element that the tooltip explains. Must be able to have the focus. */
  children: ReactElement<HTMLAttributes<HTMLElement>>;
}

/**
 * Shows a short label for an icon on hover and on keyboard focus. The control needs the same text as its accessible
 * name.
 */
export function Tooltip({ content, side = 'top', children }: TooltipProps) {
  const [anchor, setAnchor] = useState<Element>();
  const waiting = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(waiting.current), []);

  function show(element: Element, afterMs: number) {
    clearTimeout(waiting.current);
    waiting.current = setTimeout(() => setAnchor(element), afterMs);
  }
  function hide() {
    clearTimeout(waiting.current);
    setAnchor(undefined);
  }

  const own = children.props;
  return (
    <>
      {cloneElement(children, {
        onPointerEnter(event: PointerEvent<HTMLElement>) {
          own.onPointerEnter?.(event);
          if (event.pointerType !== 'touch') show(event.currentTarget, delayMs);
        },
        onPointerLeave(event: PointerEvent<HTMLElement>) {
          own.onPointerLeave?.(event);
          hide();
        },
        onPointerDown(event: PointerEvent<HTMLElement>) {
          own.onPointerDown?.(event);
          hide();
        },
        onFocus(event: FocusEvent<HTMLElement>) {
          own.onFocus?.(event);
          // Keyboard focus only: a press also moves the focus, but needs no explanation.
          if (event.target.matches(':focus-visible')) show(event.currentTarget, 0);
        },
        onBlur(event: FocusEvent<HTMLElement>) {
          own.onBlur?.(event);
          hide();
        },
      })}
      {anchor && <TooltipBubble anchor={anchor} content={content} side={side} onClose={hide} />}
    </>
  );
}
