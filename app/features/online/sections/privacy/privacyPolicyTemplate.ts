/*
 * Fills a fixed Portuguese policy text with a store's data. Small helpers produce the variable
 * parts: the responsible company, the place, the contacts and the date. Each handles missing data
 * itself, so the sentences still read well for a store that has given only its name.
 */
import { formatPhone, formatTaxId, joined } from '@torvi/contracts';

interface PolicyStore {
  name: string;
  legalName: string | null;
  /**
   * Printed only together with a legal name.
   */
  document: string | null;
  email: string | null;
  whatsapp: string | null;
  city: string | null;
  state: string | null;
  /**
   * An IANA name such as "America/Sao_Paulo". It decides which day the policy is dated.
   */
  timezone: string;
}

/** Builds a privacy policy with the store's data. The owner is expected to review and change the text. */
export function privacyPolicyTemplate(store: PolicyStore, today = new Date()): string {
  // A name of only spaces is trimmed to '', which `||` replaces. The result also stands in for the
  // legal name when there is none.
  const name = store.name.trim() || 'Nossa loja';
  const contacts = contactsOf(store);
  return `Política de Privacidade: ${name}

Esta política explica como ${controllerOf(store) ?? name}${cityText(store)} coleta, usa e protege os seus dados pessoais quando você navega pelo nosso catálogo online e faz pedidos, de acordo com a Lei Geral de Proteção de Dados (LGPD, Lei nº 13.709/2018).

1. Quais dados coletamos
• Dados que você informa ao fazer um pedido: nome, telefone ou WhatsApp, e-mail (opcional), CPF quando for preciso emitir nota fiscal e endereço de entrega.
• Dados do pedido: produtos escolhidos, forma de pagamento, cupom e observações.
• Dados de navegação, usados para a segurança e a melhoria do catálogo. Ferramentas de medição, como Meta Pixel ou Google Analytics, podem registrar as visitas quando a loja as utiliza.

2. Para que usamos os dados
• Preparar e entregar o seu pedido.
• Falar com você sobre o pedido por WhatsApp, telefone ou e-mail.
• Emitir recibos e cumprir obrigações legais e fiscais.
• Enviar novidades e promoções, somente com o seu consentimento, que você pode retirar quando quiser.

3. Com quem compartilhamos
Compartilhamos apenas o necessário com entregadores e transportadoras, com as empresas que processam os pagamentos e com a plataforma que hospeda o catálogo. Não vendemos os seus dados.

4. Por quanto tempo guardamos
Guardamos os dados enquanto forem necessários para as finalidades acima e pelo prazo que a lei exigir, como nas obrigações fiscais.

5. Como protegemos
O catálogo usa conexão segura. Só tem acesso aos dados quem precisa deles para trabalhar na loja, e as operações ficam registradas.

6. Os seus direitos
Você pode pedir a confirmação de que tratamos os seus dados, o acesso a eles, a correção, a exclusão e a portabilidade, e pode retirar o consentimento para receber promoções. Para isso, fale com a gente. Nossos contatos: ${contacts}.

7. Cookies e armazenamento no navegador
Usamos o armazenamento do seu navegador para lembrar o carrinho e melhorar a navegação. Você pode limpar esses dados nas configurações do navegador.

8. Mudanças nesta política
Esta política pode ser atualizada para trazer melhorias ou acompanhar mudanças na lei. A versão em vigor está sempre disponível neste catálogo.

Última atualização: ${longDate(today, store.timezone)}.`;
}

/**
 * Without `timeZone`, the day would depend on the device: 02:00 in UTC is still the evening before
 * in São Paulo. The two-digit day gives "05 de março de 2026".
 */
const longDate = (day: Date, timeZone: string) =>
  day.toLocaleDateString('pt-BR', { day: '2-digit', month: 'long', year: 'numeric', timeZone });

/**
 * Returns the legal name and tax id of the company that is responsible for the data. Null: the store has no legal name.
 */
function controllerOf({ legalName, document }: PolicyStore): string | null {
  // Null makes the caller use the store's name, without a tax id. Spaces alone don't count as a
  // legal name.
  if (!legalName?.trim()) return null;
  // " Flor Modas Ltda " with 11222333000181 gives "Flor Modas Ltda, CNPJ/CPF 11.222.333/0001-81".
  // Without a tax id, only the name is returned.
  return legalName.trim() + (document ? `, CNPJ/CPF ${formatTaxId(document)}` : '');
}

/**
 * The result starts with a space because the template puts it directly after the name. A state
 * without a city gives nothing, and "Campinas" with "SP" gives " (Campinas/SP)".
 */
function cityText({ city, state }: PolicyStore): string {
  if (!city) return '';
  return state ? ` (${city}/${state})` : ` (${city})`;
}

function contactsOf({ email, whatsapp }: PolicyStore): string {
  // A missing contact leaves null or '' in the array instead of a label with nothing after it.
  const contacts = [email && `e-mail ${email}`, whatsapp && `WhatsApp ${formatPhone(whatsapp)}`];
  // With both contacts the text reads "e-mail … ou WhatsApp …". With none, the joined text is
  // empty and the general phrase takes its place. It has no full stop, as the template adds one.
  return joined(' ou ', contacts) || 'os canais de atendimento informados neste catálogo';
}
