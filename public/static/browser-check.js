/*
 * Runs before the app, and also where the app can't: browsers older than those named in README.md get a
 * word of advice in its place. Without what they lack, a counter would lose sales.
 */
(function () {
  try {
    // The first came to Safari with version 16.4, the second to Chrome with 110 and to Firefox with 115: up to
    // 120, that one sells too, but its fields don't show the focus.
    if (new RegExp('(?<=a)') && [].toSorted) return;
  } catch (error) {}

  // The app doesn't start without its place in the page.
  document.body.innerHTML =
    '<h1><b>Atualize o navegador</b></h1><p>Este é antigo demais para o Torvi. Atualize o navegador ou o sistema deste aparelho. Se não houver atualização, use outro aparelho.</p>';
  document.body.style.cssText =
    'margin: 15vh auto; max-width: 22em; padding: 0 1em; font: 1.125rem/1.5 sans-serif; text-align: center';
})();
