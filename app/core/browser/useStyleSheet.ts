import { useLayoutEffect } from 'react';

/**
 * Applies CSS rules while the component is mounted. The app's security policy allows such style sheets, but no
 * `<style>` elements.
 */
export function useStyleSheet(rules: string) {
  useLayoutEffect(() => {
    const sheet = new CSSStyleSheet();
    sheet.replaceSync(rules);
    document.adoptedStyleSheets = [...document.adoptedStyleSheets, sheet];
    return () => {
      document.adoptedStyleSheets = document.adoptedStyleSheets.filter((other) => other !== sheet);
    };
  }, [rules]);
}
