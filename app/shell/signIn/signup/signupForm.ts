import { type FieldMessages, faultsIn, type SignupInput, signupSchema } from '@torvi/contracts';
import { ApiError, LostAnswer } from '#core/api/errors.ts';
import type { Form } from '#core/form/useForm.ts';

export const emptyStore = { storeName: '', segment: '' };
export const emptyOwner = { name: '', phone: '', email: '', password: '', acceptTerms: false };

type Store = typeof emptyStore;
type Owner = typeof emptyOwner;
export type StoreForm = Form<Store>;
export type OwnerForm = Form<Owner>;

export function storeFaults({ storeName, segment }: Store): FieldMessages {
  return {
    ...(storeName.trim().length < 2 && { storeName: 'Informe o nome da loja' }),
    ...(segment === '' && { segment: 'Escolha o que você vende' }),
  };
}

export function ownerFaults(owner: Owner): FieldMessages {
  const { storeName, segment, ...faults } = faultsIn(signupSchema, signupOf(emptyStore, owner));
  return faults;
}

export function signupOf(store: Store, owner: Owner): SignupInput {
  return {
    ...store,
    ...owner,
    storeName: store.storeName.trim(),
    name: owner.name.trim(),
    email: owner.email.trim().toLowerCase(),
    phone: owner.phone || null,
    acceptTerms: owner.acceptTerms || undefined,
  };
}

/** Message for a server whose host has closed the sign-up in nginx, as `docs/operating.md` describes. */
const closedText =
  'O cadastro de novas lojas está fechado. Recebeu um convite para uma equipe? Abra o link do convite.';

/** Shows the server's error messages at their fields. Returns the step that has the first of these fields. */
export function showRefusal(failure: unknown, store: StoreForm, owner: OwnerForm): 1 | 2 {
  if (store.refuse(failure).length > 0) {
    owner.refuse(failure);
    return 1;
  }
  if (failure instanceof LostAnswer && failure.proxyStatus === 403) {
    owner.tellFaults({ '': closedText }, failure);
    return 2;
  }
  const isTaken = failure instanceof ApiError && failure.code === 'CONFLICT';
  owner.refuse(failure, isTaken ? 'email' : '');
  return 2;
}
