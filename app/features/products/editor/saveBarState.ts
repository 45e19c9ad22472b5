interface SaveBarFacts {
  tab: 'cadastro' | 'estoque';
  isNew: boolean;
  /** Whether name and price are filled in. */
  isComplete: boolean;
  hasChanges: boolean;
  hasErrors: boolean;
  isUploading: boolean;
  /** Whether the AI is writing the description. */
  isDescribing: boolean;
}

/** Returns label and state of the save button, and the status text beside it. */
export function saveBarState({
  tab,
  isNew,
  isComplete,
  hasChanges,
  hasErrors,
  isUploading,
  isDescribing,
}: SaveBarFacts) {
  const canSave = isComplete && !isUploading && !isDescribing && (isNew || hasChanges);

  function label() {
    if (isNew && tab === 'estoque') return 'Adicionar ao produto';
    if (isUploading && tab === 'cadastro') return 'Enviando fotos...';
    if (isDescribing) return 'Escrevendo a descrição...';
    return isNew ? 'Adicionar produto' : 'Salvar alterações';
  }

  function status() {
    if (isUploading) return 'Enviando fotos...';
    if (hasErrors) return 'Revise os campos destacados.';
    if (!isNew && !hasChanges) return 'Nenhuma alteração.';
    if (!isComplete) return 'Preencha pelo menos o nome e o preço de venda.';
    return isNew
      ? 'Tudo certo! Os opcionais podem ser completados depois.'
      : 'Você tem alterações não salvas.';
  }

  // On the stock tab of a new product, the button doesn't save but opens the other tab, so it is never disabled.
  const disabled = !canSave && !(isNew && tab === 'estoque');
  return { label: label(), status: status(), disabled };
}
