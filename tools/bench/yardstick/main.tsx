import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import '@fontsource-variable/geist';

/**
 * A minimal React page with a single field and the app's font. The benchmarks compare the app's sign-in page with this
 * one.
 */
function SignIn() {
  const [email, setEmail] = useState('');
  return (
    <form style={{ font: "16px 'Geist Variable', sans-serif" }}>
      <h1>Entrar</h1>
      <label>
        E-mail{' '}
        <input type="email" value={email} onChange={(event) => setEmail(event.target.value)} />
      </label>
    </form>
  );
}

const root = document.getElementById('root');
if (root) createRoot(root).render(<SignIn />);
