import { Kbd } from '@torvi/ui';
import { Fragment } from 'react';
import Keyboard from '~icons/ph/keyboard-fill';
import { HelpSection } from './HelpSection.tsx';

const shortcuts = [
  { keys: ['F2'], text: 'Buscar produto (ou bipe o código de barras)' },
  { keys: ['/'], text: 'Também vai para a busca' },
  { keys: ['F4'], text: 'Escolher cliente' },
  { keys: ['F6'], text: 'Dar desconto' },
  { keys: ['F8'], text: 'Ir para o pagamento' },
  { keys: ['Ctrl', 'Enter'], text: 'Finalizar a venda (na tela de pagamento)' },
  { keys: ['+', '−'], text: 'Aumentar ou diminuir a quantidade do último item' },
  { keys: ['Del'], text: 'Remover o último item' },
  { keys: ['Esc'], text: 'Fechar janela' },
];

export function SaleShortcuts() {
  return (
    <HelpSection id="atalhos" icon={<Keyboard />} title="Atalhos de teclado do PDV">
      <p className="text-ink-2">
        No computador, venda sem tirar a mão do teclado. Os atalhos funcionam na tela Vender.
      </p>
      <dl className="grid gap-x-8 md:grid-cols-2">
        {shortcuts.map(({ keys, text }) => (
          <div
            key={text}
            className="flex flex-row-reverse items-center justify-between gap-3 border-t border-line py-2.5"
          >
            <dt className="flex shrink-0 items-center gap-1.5 text-caption text-ink-3">
              {keys.map((key, index) => (
                <Fragment key={key}>
                  {index > 0 && (keys[0] === '+' ? '/' : '+')}
                  <Kbd className="h-6 min-w-6 px-1.5 text-caption">{key}</Kbd>
                </Fragment>
              ))}
            </dt>
            <dd className="min-w-0">{text}</dd>
          </div>
        ))}
      </dl>
    </HelpSection>
  );
}
