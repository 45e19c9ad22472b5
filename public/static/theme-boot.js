(function () {
  var root = document.documentElement;
  try {
    var saved = (localStorage.getItem('torvi:theme') || '').replace(/^"|"$/g, '');
    root.setAttribute('data-theme', saved === 'light' || saved === 'dark' ? saved : 'system');
  } catch (error) {
    root.setAttribute('data-theme', 'system');
  }
})();
