import type { PaymentMethod, PaymentSettings } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import type { Form } from '#core/form/useForm.ts';
import { isLastEnabled } from './methods.ts';

export type PaymentForm = Form<Pick<PaymentSettings, 'methods' | 'pix'>>;
export type MethodList = ReturnType<typeof methodListOf>;

/** The methods on screen, which are saved with the page. One of them always stays enabled. */
export function methodListOf(form: PaymentForm) {
  const { methods } = form.values;
  const set = (changed: PaymentMethod[]) => form.set({ methods: changed });

  /** By its own record in the list: a sheet may hold an older one. */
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
    /** Tells whether it is gone. */
    remove({ id }: PaymentMethod): boolean {
      if (!mayDo(id)) return false;
      set(methods.filter((method) => method.id !== id));
      return true;
    },
  };
}
