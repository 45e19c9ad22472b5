type Run = (name: string) => object;
type Code = (require: Run, exports: object) => void;

/**
 * Creates the script loader, which loads the app's other files and runs them. `plainScriptsPlugin.ts` puts this code at
 * the start of the entry file.
 */
function makeLoader() {
  const folder = (document.currentScript as HTMLScriptElement).src.replace(/[^/]*$/, '');
  const codes = new Map<string, Code>();
  const running = new Map<string, object>();
  const arriving = new Map<string, Promise<void>>();
  const failed = new Set<string>();

  function run(name: string): object {
    const known = running.get(name);
    if (known) return known;
    const code = codes.get(name);
    if (!code) throw new Error(`${name} is needed before it was fetched`);
    const exports = {};
    code(run, exports);
    running.set(name, exports);
    return exports;
  }

  function fetchScript(name: string) {
    const known = arriving.get(name);
    if (known) return known;
    const arrival = addScript(name).then(() => {
      // A file counts as loaded only if it has registered its code. It may be incomplete, or a proxy may have sent an
      // error page instead.
      if (codes.has(name)) return;
      // Allows another try, since the connection may be back by then.
      arriving.delete(name);
      failed.add(name);
      throw new TypeError(`${name} could not be fetched`);
    });
    arriving.set(name, arrival);
    return arrival;
  }

  async function addScript(name: string) {
    const address = folder + name;
    // The browser's cache may hold a wrong response for this file. Loading with `reload` replaces it.
    if (failed.has(name)) {
      const fresh = fetch(address, { cache: 'reload' });
      await fresh.then((answer) => answer.text()).catch(() => {});
    }
    await new Promise((resolve) => {
      const script = document.createElement('script');
      script.src = address;
      script.onload = resolve;
      script.onerror = resolve;
      document.head.append(script);
    });
  }

  return {
    run,
    /** Registers the code of a file. The code runs when it is first needed. */
    add: (name: string, code: Code) => void codes.set(name, code),
    /** Replaces `import()`. `others` are the files that `name` imports. */
    load: (name: string, ...others: string[]) =>
      Promise.all([name, ...others].map(fetchScript)).then(() => run(name)),
  };
}

Object.assign(window, { torvi: makeLoader() });
