import { buttonClasses, Highlight } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';

const steps = [
  {
    title: 'Conecte sua conta',
    text: 'Mercado Pago ou Asaas, em Configurações. O dinheiro cai direto na conta da loja.',
  },
  {
    title: 'A cliente paga pelo site',
    text: 'Pix com QR Code na hora, cartão ou boleto na página segura do provedor.',
  },
  {
    title: 'O pedido se confirma sozinho',
    text: 'Você recebe o aviso com som e acompanha cada cobrança aqui.',
  },
];

/** Explains how to connect a payment provider. Shown to stores without online payments and without recent charges. */
export function ConnectPanel({ onSeeOlder }: { onSeeOlder: () => void }) {
  return (
    <div className="mx-auto flex max-w-4xl animate-appear flex-col items-center gap-6 px-4 py-8 text-center lg:gap-9 lg:py-14">
      <div className="grid justify-items-center gap-2">
        <h2 className="text-heading font-semibold text-balance">
          Receba pelo site, <Highlight>sem complicação</Highlight>
        </h2>
        <p className="max-w-xl text-balance text-ink-2">
          Conecte o Mercado Pago ou o Asaas para cobrar Pix, cartão e boleto no catálogo. O Torvi
          não cobra comissão por venda.
        </p>
      </div>
      <ol className="grid w-full gap-px overflow-clip rounded-2xl border border-line bg-line text-left max-lg:order-last lg:grid-cols-3">
        {steps.map(({ title, text }, index) => (
          <li key={title} className="flex gap-3 bg-surface p-4 lg:flex-col lg:p-5">
            <span
              aria-hidden="true"
              className="grid size-8 shrink-0 place-items-center rounded-full bg-primary-soft font-semibold text-primary-strong"
            >
              {index + 1}
            </span>
            <span>
              <span className="block font-semibold">{title}</span>
              <span className="text-label text-ink-2">{text}</span>
            </span>
          </li>
        ))}
      </ol>
      <div className="flex flex-col items-center gap-1 max-lg:w-full">
        <Link
          to={paths.onlinePaymentSettings}
          className={`${buttonClasses({ size: 'lg' })} max-lg:w-full`}
        >
          Conectar provedor
        </Link>
        <button type="button" onClick={onSeeOlder} className={buttonClasses({ variant: 'ghost' })}>
          Ver cobranças mais antigas
        </button>
      </div>
    </div>
  );
}
