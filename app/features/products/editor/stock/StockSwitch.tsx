/*
 * Renders the card that turns stock control of a product on or off. The switch is controlled: the
 * card keeps no state, shows `checked` and hands the new value to `onChange`.
 */
import { Card, Switch } from '@torvi/ui';
import LockKey from '~icons/ph/lock-key';

interface StockSwitchProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /**
   * Separate from `isForbidden`, which only adds the notice. A caller that wants the switch locked
   * for a missing permission has to set both.
   */
  disabled: boolean;
  /** Whether to tell the user that the permission is missing. */
  isForbidden: boolean;
}

export function StockSwitch({ checked, onChange, disabled, isForbidden }: StockSwitchProps) {
  return (
    <Card className="flex items-center gap-4 p-4 sm:p-5">
      <div className="grow">
        <h2 className="font-semibold">Gerenciar estoque</h2>
        <p className="text-caption text-ink-3">
          Receba alerta quando estiver acabando e evite vender o que não tem.
        </p>
        {isForbidden && (
          <p className="mt-2 flex gap-1.5 text-caption text-ink-2">
            <LockKey aria-hidden="true" className="mt-px size-4 shrink-0" />
            Você não tem permissão para movimentar o estoque.
          </p>
        )}
      </div>
      <Switch
        aria-label="Gerenciar estoque"
        checked={checked}
        disabled={disabled}
        onCheckedChange={onChange}
      />
    </Card>
  );
}
