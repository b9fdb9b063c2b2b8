import '#ui/tokens/tokens.css';
import '#ui/icons/AppIcon.ts';
import '#i18n/locales/laterEnglish.ts';
import { createRoot } from 'react-dom/client';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { ensureLocaleResources } from '#i18n/locales/localeResources.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { createQueueTest } from './queueTest.ts';
import { SeriesScreen } from './SeriesScreen.tsx';
import { createSeriesBackend } from './seriesBackend.ts';
import { createSeriesStage } from './seriesStage.ts';

const stage = createSeriesStage();
setBackendClientOverride(createSeriesBackend(stage));
localizationService.setLanguage('tr');
await ensureLocaleResources('tr');
const root = document.getElementById('root');
if (!root) throw new Error('The page of local series has no root element.');
createRoot(root).render(
  <I18nProvider locale="tr">
    <SeriesScreen stage={stage} />
    <ToastRegion />
  </I18nProvider>,
);
Object.assign(globalThis, { queueTest: createQueueTest(stage) });
