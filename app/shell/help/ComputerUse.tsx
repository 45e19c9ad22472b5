import { isDesktopShell } from '#core/platform/shells.ts';
import Desktop from '~icons/ph/desktop-fill';
import { appAddress } from './appAddress.ts';
import { HelpNotice } from './HelpNotice.tsx';
import { HelpSection } from './HelpSection.tsx';
import { SectionLink } from './SectionLink.tsx';

export function ComputerUse({ hasSupport }: { hasSupport: boolean }) {
  return (
    <HelpSection id="computador" icon={<Desktop />} title="Usar no computador">
      {isDesktopShell && <HelpNotice>Você está no app para computador.</HelpNotice>}
      <p className="text-ink-2">
        No computador do balcão você ganha tela maior, atalhos de teclado, leitor de código de
        barras e impressora térmica.
      </p>
      <div className="grid gap-4 border-t border-line pt-4">
        <div>
          <h3 className="font-semibold">Pelo navegador (mais simples)</h3>
          <p className="mt-1 wrap-anywhere text-ink-2">
            Abra <b>{appAddress}</b> no Chrome ou no Edge e entre com o mesmo e-mail e senha. Para
            abrir por um ícone próprio, clique no <b>ícone de instalar</b>, no fim da barra de
            endereço.
          </p>
        </div>
        <div className="border-t border-line pt-4">
          <h3 className="font-semibold">App para Windows</h3>
          <p className="mt-1 text-ink-2">
            Imprime o recibo direto na impressora térmica, sem abrir a janela de impressão. Peça o
            link de instalação{' '}
            <SectionLink
              to={hasSupport ? 'contato' : 'sugestao'}
              className="touch-area text-primary-strong underline"
            >
              {hasSupport ? 'ao suporte' : 'pelo formulário no fim da página'}
            </SectionLink>
            .
          </p>
        </div>
      </div>
    </HelpSection>
  );
}
