import {
  credentialPrefixes,
  type GatewayEnvironment,
  type PaymentProvider,
} from '@torvi/contracts';

interface ProviderTexts {
  tagline: string;
  points: readonly string[];
  /** Hints to read before connecting an account. */
  notes: readonly string[];
  /** Steps to find the credentials at the provider, for each environment. */
  guides: Readonly<Record<GatewayEnvironment, Guide>>;
}

interface Guide {
  steps: readonly string[];
  link: { label: string; url: string };
}

const { mercadopago: prefixes } = credentialPrefixes;

const mercadoPagoPanel = {
  label: 'Abrir Suas integrações',
  url: 'https://www.mercadopago.com.br/developers/panel/app',
};

export const providerTexts: Readonly<Record<PaymentProvider, ProviderTexts>> = {
  mercadopago: {
    tagline: 'Pix na hora, cartão em até 12x e boleto.',
    points: [
      'O dinheiro cai na sua conta do Mercado Pago',
      'Taxas do seu contrato com o Mercado Pago',
    ],
    notes: ['A conta precisa ter chave Pix cadastrada para gerar o QR Code.'],
    guides: {
      production: {
        steps: [
          'Entre em mercadopago.com.br/developers com a conta da loja e abra Suas integrações.',
          'Crie uma aplicação (ou use uma que você já tenha).',
          `Em Credenciais de produção, copie o Access Token (começa com ${prefixes.production}) e a Public Key.`,
          'Cole os dois aqui e toque em Conectar. O Torvi confere a conta antes de salvar.',
        ],
        link: mercadoPagoPanel,
      },
      sandbox: {
        steps: [
          'Entre em mercadopago.com.br/developers e abra Suas integrações.',
          'Escolha a aplicação e abra Credenciais de teste.',
          `Copie o Access Token de teste (começa com ${prefixes.sandbox}) e a Public Key de teste.`,
          'Cole aqui e toque em Conectar. Nenhum dinheiro real é cobrado.',
        ],
        link: mercadoPagoPanel,
      },
    },
  },
  asaas: {
    tagline: 'Pix, cartão e boleto com aviso de pagamento automático.',
    points: ['O dinheiro cai na sua conta do Asaas', 'O checkout pede o CPF ou CNPJ de quem paga'],
    notes: [
      'Não apague o webhook "Torvi - pagamentos do catálogo" no painel do Asaas.',
      'Chave sem uso por 3 meses é desativada pelo Asaas. O Torvi confere a chave todo dia e avisa se ela parar.',
    ],
    guides: {
      production: {
        steps: [
          'No Asaas, abra Integrações e depois Chaves de API.',
          'Crie uma chave com o nome "Torvi". Ela aparece uma vez só: copie na hora.',
          'Cole a chave aqui e toque em Conectar.',
          'O Torvi confere a chave e cadastra sozinho o aviso de pagamentos (webhook) na sua conta.',
        ],
        link: { label: 'Abrir o Asaas', url: 'https://www.asaas.com' },
      },
      sandbox: {
        steps: [
          'Entre na sua conta de testes em sandbox.asaas.com.',
          'Abra Integrações e depois Chaves de API, e crie uma chave com o nome "Torvi".',
          'Cole a chave aqui e toque em Conectar. Nenhum dinheiro real é cobrado.',
        ],
        link: { label: 'Abrir o Asaas de testes', url: 'https://sandbox.asaas.com' },
      },
    },
  },
};
