import type { RouteObject } from 'react-router';
import { screen } from '#core/navigation/screen.tsx';

const toCome = (paths: string): RouteObject[] =>
  paths
    .trim()
    .split(/\s+/)
    .map((path) =>
      screen(path, async () => (await import('./UnderConstructionPage.tsx')).UnderConstructionPage),
    );

/** Addresses whose screens are not built yet. Each leaves this list when its screen arrives. */
export const publicScreensToCome = toCome(`
  cadastro recuperar-senha redefinir-senha verificar-email convite/:token suporte/entrar
  termos privacidade
`);

export const screensToCome = toCome(`
  inicio
  vender vender/carrinho vender/pagamento vender/concluido/:id
  pedidos pedidos/cobrancas pedidos/:id historico recibo/:id
  produtos produtos/novo produtos/categorias produtos/variacoes produtos/:id
  produtos/:id/movimentacoes
  catalogo/:secao? cupons cupons/novo cupons/:id
  financas/*
  clientes clientes/novo clientes/:id clientes/:id/editar
  estatisticas inteligencia/*
  usuarios usuarios/:id
  configuracoes/* ajuda notificacoes
  estoque estoque/compras estoque/compras/nova estoque/compras/importar estoque/compras/:id
  estoque/fornecedores estoque/inventarios estoque/inventarios/:id
`);
