// Runs in the page from the start. Tries to type a letter in the e-mail field, and saves the time at which the field
// first keeps it.
function tryTyping() {
  const field = document.querySelector('input[type=email]');
  if (!field?.checkVisibility()) return requestAnimationFrame(tryTyping);
  field.focus();
  document.execCommand('insertText', false, 'a');
  return requestAnimationFrame(() => {
    if (!field.isConnected || field.value !== 'a') return requestAnimationFrame(tryTyping);
    window.firstLetterMs = performance.now();
    return document.execCommand('delete');
  });
}
requestAnimationFrame(tryTyping);
