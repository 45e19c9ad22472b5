import { useLayoutEffect } from 'react';

/**
 * Keeps no place for a scroll bar where nothing beside the screen scrolls. A selector that looks for such a screen from
 * the root would be asked about every tile that is drawn.
 */
export function useNoScrollbarGutter() {
  useLayoutEffect(() => {
    const { style } = document.documentElement;
    style.scrollbarGutter = 'auto';
    return () => {
      style.scrollbarGutter = '';
    };
  }, []);
}
