import icons from 'unplugin-icons/vite';

/**
 * Turns each icon into a component with a single line of code, to keep the build small. Fails for icons with more than
 * one path.
 */
export const iconComponents = () =>
  icons({
    compiler: {
      extension: 'js',
      compiler(svg, collection, name) {
        const [outline, ...others] = svg.match(/(?<= d=")[^"]+/g) ?? [];
        if (!outline || others.length > 0) {
          throw new Error(`The icon ${collection}/${name} is not a single outline.`);
        }
        return `import { drawnIcon } from '@torvi/ui/icon';
export default /* @__PURE__ */ drawnIcon(${JSON.stringify(outline)});`;
      },
    },
  });
