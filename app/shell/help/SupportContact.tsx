import { whatsappLink } from '@torvi/contracts';
import { buttonClasses } from '@torvi/ui';
import { appName } from '#core/platform/settings.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import EnvelopeSimple from '~icons/ph/envelope-simple';
import Headset from '~icons/ph/headset-fill';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { HelpSection } from './HelpSection.tsx';

interface SupportContactProps {
  email: string;
  whatsapp: string;
}

/** Shows the contact data of the support. `email` or `whatsapp` may be empty, but not both. */
export function SupportContact({ email, whatsapp }: SupportContactProps) {
  const store = useMe().company.name;
  const greeting = `Olá! Preciso de ajuda com o ${appName}. Minha loja: ${store}.`;
  return (
    <HelpSection id="contato" icon={<Headset />} title="Falar com o suporte">
      <p className="text-ink-2">Atendimento de segunda a sexta, das 9h às 18h.</p>
      {whatsapp && (
        <a
          href={whatsappLink(whatsapp, greeting)}
          target="_blank"
          rel="noreferrer"
          className={buttonClasses({ block: true })}
        >
          <WhatsappLogo aria-hidden="true" />
          Chamar no WhatsApp
        </a>
      )}
      {email && (
        <a
          href={`mailto:${email}?subject=${encodeURIComponent(`Ajuda: ${store}`)}`}
          className={buttonClasses({ variant: whatsapp ? 'outline' : 'primary', block: true })}
        >
          <EnvelopeSimple aria-hidden="true" />
          <span className="cut">{email}</span>
        </a>
      )}
      <p className="text-caption text-ink-3">
        Para o suporte olhar sua loja, deixe ligado “Acesso do suporte” em Configurações &gt;
        Privacidade e dados.
      </p>
    </HelpSection>
  );
}
