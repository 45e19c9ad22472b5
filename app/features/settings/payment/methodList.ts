import type { PaymentMethod, PaymentSettings } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import type { Form } from '#core/form/useForm.ts';
import { isLastEnabled } from './methods.ts';

export type PaymentForm = Form<Pick<PaymentSettings, 'methods' | 'pix'>>;
export type MethodList = ReturnType<typeof methodListOf>;

/** Returns the payment methods in the form, and functions that change them. One method always stays enabled. */
export function methodListOf(form: PaymentForm) {
  const { methods } = form.values;
  const set = (changed: PaymentMethod[]) => form.set({ methods: changed });

  /**
   * Tells whether a method may be disabled or removed, and shows an error if not. Finds the method by id, because a
   * sheet may pass an older version of it.
   */
  function mayDo(id: string): boolean {
    const method = methods.find((each) => each.id === id);
    if (!method || !isLastEnabled(methods, method)) return true;
    toast.error('Deixe pelo menos uma forma de pagamento ativa.');
    return false;
  }

  return {
    methods,
    set,
    enable({ id }: PaymentMethod, enabled: boolean) {
      if (!enabled && !mayDo(id)) return;
      set(methods.map((method) => (method.id === id ? { ...method, enabled } : method)));
    },
    /** Removes a payment method. Returns false if it has to stay, because no other is enabled. */
    remove({ id }: PaymentMethod): boolean {
      if (!mayDo(id)) return false;
      set(methods.filter((method) => method.id !== id));
      return true;
    },
  };
}
