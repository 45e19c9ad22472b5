import type { CustomDomainCheck } from '@torvi/contracts';
import type { DnsRecords, Services } from '../server/control.ts';

const target = 'dominios.catalogo.example';
const publicIp = '203.0.113.10';

/**
 * Simulates a DNS lookup. Unless `services.dns` has records for a domain, domains with "www" point to the catalogue,
 * and all others have no records.
 */
function lookUp(domain: string, { dns }: Services): DnsRecords {
  return dns[domain] ?? { cname: domain.startsWith('www.') ? [target] : [], a: [] };
}

/** Checks whether a domain points to the catalogue. If it doesn't, the result tells its owner what to do. */
export function checkDomain(domain: string, services: Services): CustomDomainCheck {
  const found = lookUp(domain, services);
  const leadsHere = found.cname.includes(target) || found.a.includes(publicIp);
  const leadsElsewhere = found.cname.length + found.a.length > 0;
  const host = recordName(domain);
  const common = { target, publicIp, found };
  if (leadsHere) {
    return {
      ...common,
      verified: true,
      verifiedAt: new Date().toISOString(),
      message: `${domain} já abre o seu catálogo.`,
      instructions: [],
    };
  }
  return {
    ...common,
    verified: false,
    message: leadsElsewhere
      ? `${domain} aponta para outro lugar. Troque o registro no painel do seu domínio.`
      : `Ainda não encontramos o registro de ${domain}. Depois de criado, ele pode levar até 24 horas para valer.`,
    instructions: [
      'Entre no site em que você registrou o domínio e abra a configuração de DNS.',
      host === '@'
        ? `Crie um registro do tipo A, com o nome @, apontando para ${publicIp}.`
        : `Crie um registro do tipo CNAME, com o nome ${host}, apontando para ${target}.`,
      ...(leadsElsewhere ? [`Apague os outros registros com o nome ${host}.`] : []),
      'Salve, espere alguns minutos e verifique de novo aqui.',
    ],
  };
}

/**
 * Returns the name to enter in the DNS record: "www" for "www.loja.com.br", or "@" for "loja.com.br" itself. Registered
 * domains have three parts under .br, and two elsewhere.
 */
const recordName = (domain: string) =>
  domain
    .split('.')
    .slice(0, domain.endsWith('.br') ? -3 : -2)
    .join('.') || '@';
