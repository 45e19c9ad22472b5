/*
  Runs before the app. In browsers that are older than the versions in README.md, it replaces the page with a request
  to update the browser. The app could lose sales there.
*/
(function () {
  try {
    // Lookbehind in regular expressions needs Safari 16.4, `toSorted` Chrome 110 or Firefox 115. Firefox 115 to 120
    // pass this check although they aren't supported: the app works there, but doesn't show which field has the focus.
    if (new RegExp('(?<=a)') && [].toSorted) return;
  } catch (error) {}

  // This also removes the element that the app needs, so the app doesn't start.
  document.body.innerHTML =
    '<h1><b>Atualize o navegador</b></h1><p>Este é antigo demais para o Torvi. Atualize o navegador ou o sistema deste aparelho. Se não houver atualização, use outro aparelho.</p>';
  document.body.style.cssText =
    'margin: 15vh auto; max-width: 22em; padding: 0 1em; font: 1.125rem/1.5 sans-serif; text-align: center';
})();
