import { useLayoutEffect } from 'react';

/**
 * Removes the space reserved for the page's scrollbar while this screen is open.
 *
 * Done in JavaScript, because a `:has()` selector on the root element would slow down the drawing of every product
 * tile.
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
