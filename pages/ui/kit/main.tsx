import '#ui/tokens/tokens.css';
import '#ui/icons/AppIcon.ts';
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { KitPage } from './KitPage.tsx';
import { allowShownStates } from './shownStates.ts';

allowShownStates();

const root = document.getElementById('root');
if (!root) throw new Error('The kit page has no root element.');
createRoot(root).render(
  <StrictMode>
    <KitPage />
  </StrictMode>,
);
