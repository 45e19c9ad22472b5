import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

/**
 * Leaves out what the app doesn't use of react-router. The package names its components for developers,
 * which keeps all of them in the build, and hides its build without warnings.
 */
export function leanRouter(): Plugin {
  return {
    name: 'torvi:lean-router',
    apply: 'build',
    config: () => ({
      resolve: {
        alias: {
          'react-router': fileURLToPath(
            new URL('../node_modules/react-router/dist/production/index.mjs', import.meta.url),
          ),
        },
      },
    }),
    transform: {
      filter: { id: /node_modules\/react-router\/dist\/production\// },
      handler(code) {
        return code
          .replace(/^\w+\.displayName = .*;$/gm, '')
          .replace(/= (\w+\.(forwardRef|createContext|memo)\()/g, '= /* @__PURE__ */ $1');
      },
    },
  };
}
