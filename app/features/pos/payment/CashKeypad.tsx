import { vibrate } from '@torvi/ui';
import { useEffect, useRef } from 'react';
import Backspace from '~icons/ph/backspace';

const maxCents = 9_999_999_999;
const holdMs = 550;

interface CashKeypadProps {
  value: number;
  onChange: (cents: number) => void;
}

const keys = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '00', '0'];

const keyClasses =
  'grid h-[clamp(2.75rem,6.8svh,3.125rem)] touch-manipulation place-items-center rounded-lg bg-surface-2 text-[1.375rem] font-medium tabular-nums select-none transition-[background-color,scale] duration-fast hover:bg-surface-3 active:scale-97 active:bg-surface-3 active:duration-press motion-reduce:active:scale-100';

/** Shows a keypad that enters amounts like a cash register: 5, 0 and 0 give R$ 5,00. */
export function CashKeypad({ value, onChange }: CashKeypadProps) {
  function press(key: string) {
    vibrate(5);
    onChange(typedOnto(value, key));
  }

  /** Removes the last digit. Also runs at the end of a long press, when the amount is already 0. */
  function erase() {
    vibrate(5);
    onChange(Math.floor(value / 10));
  }

  const hold = useHold(() => {
    vibrate(20);
    onChange(0);
  });

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a look of its own.
    <div
      role="group"
      aria-label="Teclado numérico"
      data-keypad=""
      // Hidden while another field of the card uses the on-screen keyboard.
      className="grid grid-cols-3 gap-1.5 group-has-[[inputmode=numeric]:focus]:hidden"
    >
      {keys.map((key) => (
        <button key={key} type="button" onClick={() => press(key)} className={keyClasses}>
          {key}
        </button>
      ))}
      <button
        type="button"
        aria-label="Apagar (segure para limpar)"
        onClick={erase}
        onContextMenu={(event) => event.preventDefault()}
        {...hold}
        className={keyClasses}
      >
        <Backspace aria-hidden="true" className="size-6" />
      </button>
    </div>
  );
}

function typedOnto(cents: number, key: string): number {
  return Math.min(cents * 10 ** key.length + Number(key), maxCents);
}

function useHold(onHold: () => void) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const release = () => clearTimeout(timer.current);
  useEffect(() => () => clearTimeout(timer.current), []);

  return {
    onPointerDown() {
      release();
      timer.current = setTimeout(onHold, holdMs);
    },
    onPointerUp: release,
    onPointerLeave: release,
    onPointerCancel: release,
  };
}
