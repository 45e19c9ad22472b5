/*
 * Checks label and disabled state of the save button, with cases that each change a few facts of a
 * saved or a new product.
 */
import { expect, test } from 'vitest';
import { saveBarState } from './saveBarState.ts';

const saved = {
  tab: 'cadastro',
  isNew: false,
  isComplete: true,
  hasChanges: false,
  hasErrors: false,
  isUploading: false,
  isDescribing: false,
} as const;
const fresh = { ...saved, isNew: true };

// A saved product needs changes before the button can be pressed, while a new one only has to be
// complete and idle. In the last case the stock tab is open, so the button stays usable despite
// missing fields and a running upload.
test.each([
  { form: saved, label: 'Salvar alterações', canPress: false },
  { form: { ...saved, hasChanges: true }, label: 'Salvar alterações', canPress: true },
  { form: fresh, label: 'Adicionar produto', canPress: true },
  { form: { ...fresh, isComplete: false }, label: 'Adicionar produto', canPress: false },
  { form: { ...fresh, isUploading: true }, label: 'Enviando fotos...', canPress: false },
  { form: { ...fresh, isDescribing: true }, label: 'Escrevendo a descrição...', canPress: false },
  {
    form: { ...fresh, tab: 'estoque', isComplete: false, isUploading: true },
    label: 'Adicionar ao produto',
    canPress: true,
  },
] as const)('$form', ({ form, label, canPress }) => {
  expect(saveBarState(form)).toMatchObject({ label, disabled: !canPress });
});
