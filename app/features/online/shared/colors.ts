/**
 * Text colours of the catalogue. Its background colours are chosen by the store, and `readableTextColor` returns the
 * text colour that suits them.
 */
export const WHITE_HEX = '#FFFFFF';
export const INK_HEX = '#0E0E14';
/** Minimum contrast ratio for white text on the primary colour (WCAG 2, level AA). */
export const MIN_TEXT_CONTRAST = 4.5;

export const PRIMARY_PALETTE = [
  { hex: '#0A875D', name: 'Jade' },
  { hex: '#C2185B', name: 'Pink' },
  { hex: '#8E244D', name: 'Vinho' },
  { hex: '#6D28D9', name: 'Roxo' },
  { hex: '#1D4ED8', name: 'Azul' },
  { hex: '#0F766E', name: 'Petróleo' },
  { hex: '#C2410C', name: 'Terracota' },
  { hex: '#7C4A1E', name: 'Café' },
  { hex: '#18202D', name: 'Grafite' },
];

export const ACCENT_PALETTE = [
  { hex: '#FFB81C', name: 'Dourado' },
  { hex: '#FACC15', name: 'Amarelo' },
  { hex: '#FF7A59', name: 'Coral' },
  { hex: '#F9A8D4', name: 'Rosa claro' },
  { hex: '#C4B5FD', name: 'Lilás' },
  { hex: '#7DD3FC', name: 'Azul claro' },
  { hex: '#1FC98E', name: 'Menta' },
  { hex: '#CF2E36', name: 'Vermelho' },
  { hex: '#141B26', name: 'Preto' },
];

export const isHexColor = (text: string) => /^#[0-9a-f]{6}$/i.test(text);

/** Returns red, green and blue, each from 0 to 255. Invalid colours count as black. */
function channelsOf(color: string): [number, number, number] {
  const value = isHexColor(color) ? Number.parseInt(color.slice(1), 16) : 0;
  return [value >> 16, (value >> 8) & 255, value & 255];
}

/** Returns the relative luminance of a colour as defined by WCAG 2, from 0 to 1. */
function luminanceOf(color: string): number {
  const [red, green, blue] = channelsOf(color).map((channel) => {
    const part = channel / 255;
    return part <= 0.03928 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  }) as [number, number, number];
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** Returns the contrast ratio of two colours as defined by WCAG 2, from 1 (equal) to 21 (black and white). */
export function contrastRatio(one: string, other: string): number {
  const [dark = 0, light = 0] = [luminanceOf(one), luminanceOf(other)].sort((a, b) => a - b);
  return (light + 0.05) / (dark + 0.05);
}

/** Formats a contrast ratio: 4.529 → "4,5:1". */
export const formatContrastRatio = (ratio: number) => `${ratio.toFixed(1).replace('.', ',')}:1`;

/** Returns white or the dark text colour, whichever has more contrast with the background. */
export function readableTextColor(background: string): string {
  const isWhiteBetter = contrastRatio(WHITE_HEX, background) >= contrastRatio(INK_HEX, background);
  return isWhiteBetter ? WHITE_HEX : INK_HEX;
}

/**
 * Darkens a colour until white text on it reaches the contrast ratio `target`. Colours that are dark enough stay as
 * they are.
 */
export function darkenUntilContrast(color: string, target = MIN_TEXT_CONTRAST): string {
  const { hue, saturation, lightness } = shadeOf(color);
  let result = color.toUpperCase();
  for (let left = lightness; left >= 0 && contrastRatio(WHITE_HEX, result) < target; left -= 0.01) {
    result = colorOf({ hue, saturation, lightness: left });
  }
  return result;
}

interface Shade {
  /** Angle in degrees. */
  hue: number;
  saturation: number;
  lightness: number;
}

function shadeOf(color: string): Shade {
  const [red, green, blue] = channelsOf(color).map((channel) => channel / 255) as [
    number,
    number,
    number,
  ];
  const [high, low] = [Math.max(red, green, blue), Math.min(red, green, blue)];
  const lightness = (high + low) / 2;
  const spread = high - low;
  if (spread === 0) return { hue: 0, saturation: 0, lightness };

  const sector =
    high === red
      ? ((green - blue) / spread + 6) % 6
      : high === green
        ? (blue - red) / spread + 2
        : (red - green) / spread + 4;
  const saturation = spread / (lightness > 0.5 ? 2 - high - low : high + low);
  return { hue: sector * 60, saturation, lightness };
}

function colorOf({ hue, saturation, lightness }: Shade): string {
  const reach = saturation * Math.min(lightness, 1 - lightness);
  const digits = [0, 8, 4].map((offset) => {
    const place = (offset + hue / 30) % 12;
    const channel = lightness - reach * Math.max(-1, Math.min(place - 3, 9 - place, 1));
    const value = Math.min(Math.max(Math.round(channel * 255), 0), 255);
    return value.toString(16).padStart(2, '0');
  });
  return `#${digits.join('')}`.toUpperCase();
}
