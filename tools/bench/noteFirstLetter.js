// Runs in the page from its first moment: types as soon as it can, and notes when the letter stayed.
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
