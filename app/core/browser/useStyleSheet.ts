import { useLayoutEffect } from 'react';

/** Rules of one screen. The page's security policy allows such sheets, but no `<style>` elements. */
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
