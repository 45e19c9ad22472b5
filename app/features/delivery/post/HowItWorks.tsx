import { formatMoney } from '@torvi/contracts';
import { Notice } from '@torvi/ui';

const steps = [
  {
    title: 'Volumes',
    text: 'Cada unidade vira uma caixa com as medidas do produto (ou a embalagem padrão, se o produto não tem peso e medidas). As caixas são juntadas até 30 kg, 100 cm de altura ou 200 cm somando os 3 lados.',
  },
  {
    title: 'Peso cobrado',
    text: 'Peso cúbico = comprimento × largura × altura ÷ 6.000. Os Correios só usam o peso cúbico quando ele passa de 5 kg. Até lá, vale o peso real.',
  },
  {
    title: 'Trecho',
    text: 'Pela cidade, pelo estado e pela distância da loja até o cliente: local (mesma cidade), estadual, entre capitais ou interestadual, cada um em níveis de distância.',
  },
  {
    title: 'Tabela',
    text: 'Com a faixa de peso e o trecho, o valor sai da tabela de referência do balcão dos Correios. Amazonas, Roraima, Amapá e Acre custam mais e demoram mais.',
  },
  {
    title: 'Ajustes da loja',
    text: 'Entram o ajuste percentual, a embalagem e manuseio e o valor declarado, se estiver ligado.',
  },
  {
    title: 'Prazo',
    text: 'Prazo dos Correios para o trecho, somado aos dias que você leva para postar.',
  },
  {
    title: 'Regras por região',
    text: 'Por último, a primeira regra de frete da lista que servir para o pedido dá o desconto.',
  },
];

/** Explains step by step how the postal price of an order is estimated. */
export function HowItWorks() {
  return (
    <div className="grid gap-5">
      <ol className="grid gap-4">
        {steps.map(({ title, text }, index) => (
          <li key={title} className="flex gap-3">
            <span
              aria-hidden="true"
              className="grid size-7 shrink-0 place-items-center rounded-full bg-surface-3 font-figures font-semibold text-label"
            >
              {index + 1}
            </span>
            <div className="min-w-0 text-label">
              <p className="font-semibold">{title}</p>
              <p className="text-pretty text-ink-2">{text}</p>
            </div>
          </li>
        ))}
      </ol>
      <section className="rounded-lg bg-surface-2 p-4 text-label">
        <h3 className="font-semibold">Exemplo</h3>
        <p className="text-pretty text-ink-2">
          Uma legging de 300 g numa caixa de 20 × 15 × 5 cm, de Goiânia para a Avenida Paulista (São
          Paulo). Peso cúbico de 0,25 kg, então vale o peso real. Duas capitais a 810 km: trecho N3.
          Faixa até 300 g: <b className="text-ink">PAC {formatMoney(34_02)}</b> e{' '}
          <b className="text-ink">SEDEX {formatMoney(77_05)}</b>. No balcão dos Correios, em
          14/10/2026: {formatMoney(34_20)} e {formatMoney(77_10)}.
        </p>
      </section>
      <Notice tone="warning">
        <b>É uma estimativa.</b> O preço exato só sai no balcão dos Correios ou numa plataforma de
        frete. Se você tem contrato ou usa uma plataforma com desconto, use o ajuste percentual.
      </Notice>
    </div>
  );
}
