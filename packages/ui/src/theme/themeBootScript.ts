/**
 * Applies the saved theme before the first paint. The entry page loads the same text as a file of its
 * own, since the security policy allows no inline scripts.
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
