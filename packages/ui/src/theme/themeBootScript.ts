/**
 * Script that applies the saved theme before the first paint. The page loads it from a file, since the content security
 * policy forbids inline scripts.
 */
export const themeBootScript = `(function () {
  var root = document.documentElement;
  try {
    var saved = (localStorage.getItem('torvi:theme') || '').replace(/^"|"$/g, '');
    root.setAttribute('data-theme', saved === 'light' || saved === 'dark' ? saved : 'system');
  } catch (error) {
    root.setAttribute('data-theme', 'system');
  }
})();
`;
