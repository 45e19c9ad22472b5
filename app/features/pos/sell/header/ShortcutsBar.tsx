/*
 * Displays a strip of keyboard hints and a note about the USB scanner. It handles no keys itself,
 * so a shortcut changed elsewhere must be changed here too.
 */
import { cx, Kbd } from '@torvi/ui';
import Barcode from '~icons/ph/barcode';

/**
 * `word` doubles as the React key and must be unique. The text doesn't wrap and overflow is cut
 * off, so `className` drops some hints on narrower windows.
 */
const shortcuts = [
  { keys: ['/', 'F2'], word: 'buscar' },
  { keys: ['↑', '↓'], word: 'escolher', className: 'max-xl:hidden' },
  { keys: ['Enter'], word: 'adicionar', className: 'max-xl:hidden' },
  { keys: ['F4'], word: 'cliente' },
  { keys: ['F6'], word: 'desconto' },
  { keys: ['F8'], word: 'cobrar' },
  { keys: ['+', '−'], word: 'quantidade', className: 'max-2xl:hidden' },
];

export function ShortcutsBar() {
  return (
    <section
      aria-label="Atalhos de teclado"
      className="flex h-10 shrink-0 items-center gap-4 overflow-hidden border-t border-line bg-bg px-5 text-caption whitespace-nowrap text-ink-3"
    >
      {shortcuts.map(({ keys, word, className }) => (
        <span key={word} className={cx('flex items-center gap-1', className)}>
          {keys.map((key) => (
            <Kbd key={key}>{key}</Kbd>
          ))}{' '}
          {word}
        </span>
      ))}
      <span className="ml-auto flex items-center gap-1.5 max-2xl:hidden">
        <Barcode aria-hidden="true" className="size-4" /> Leitor USB: é só bipar
      </span>
    </section>
  );
}
