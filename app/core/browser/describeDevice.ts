import { type ClientType, joined } from '@torvi/contracts';

interface DeviceDescription {
  kind: 'tablet' | 'mobile' | 'desktop';
  label: string;
}

// The first match counts, so Edge, Opera and Samsung Internet come first: their user agents also name Chrome and
// Safari.
const browsers: [RegExp, string][] = [
  [/Edg(A|iOS)?\//, 'Edge'],
  [/OPR\/|Opera/, 'Opera'],
  [/SamsungBrowser/, 'Samsung Internet'],
  [/Chrome\/|CriOS\//, 'Chrome'],
  [/Firefox\/|FxiOS\//, 'Firefox'],
  [/Safari\//, 'Safari'],
];
const systems: [RegExp, string][] = [
  [/iPhone|iPad|iPod/, 'iPhone/iPad'],
  [/Android/, 'Android'],
  [/Windows NT/, 'Windows'],
  [/Mac OS X/, 'Mac'],
  [/CrOS/, 'Chromebook'],
  [/Linux/, 'Linux'],
];

/** Describes a device by its browser and system: "Chrome no Android". */
export function describeDevice(
  userAgent: string | null | undefined,
  clientType?: ClientType | null,
): DeviceDescription {
  const agent = userAgent ?? '';
  if (clientType === 'desktop') return { kind: 'desktop', label: 'App para computador' };
  if (clientType === 'mobile' && !agent.includes('Mozilla')) {
    return { kind: 'mobile', label: 'App no celular' };
  }

  const names = joined(' no ', [nameIn(agent, browsers), nameIn(agent, systems)]);
  return {
    kind: kindOf(agent, clientType),
    label: names || agent.slice(0, 40) || 'Aparelho desconhecido',
  };
}

function kindOf(agent: string, clientType?: ClientType | null): DeviceDescription['kind'] {
  if (/iPad|Tablet/i.test(agent)) return 'tablet';
  return clientType === 'mobile' || /Mobi|Android|iPhone/i.test(agent) ? 'mobile' : 'desktop';
}

function nameIn(agent: string, names: [RegExp, string][]): string | undefined {
  return names.find(([pattern]) => pattern.test(agent))?.[1];
}
