import { Button } from '#ui/controls/Button.tsx';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { Labelled } from '#ui/kit/Labelled.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Notice } from './Notice.tsx';

const nothing = () => {};

const Notices = () => (
  <>
    <Labelled>
      <Button onClick={() => pushToast('Message text copied.', 'success')}>Success</Button>
      <Button onClick={() => pushToast('The file is too large.', 'error', 'Choose one below 50 MB.')}>Error</Button>
      <Button onClick={() => pushToast('Mira joined the room.')}>Info</Button>
    </Labelled>
    <Notice tone="warning" icon="wifiOff" action={{ label: 'Retry', onSelect: nothing }}>
      You are offline. Messages send when you reconnect.
    </Notice>
    <Notice tone="accent" icon="bell" onDismiss={nothing}>
      A newer version is available (Latest 0.9.1)
    </Notice>
    <Notice tone="danger" icon="warning">
      Nobody can hear you: the microphone was unplugged.
    </Notice>
  </>
);

export const section: KitSection = { title: 'Toasts and notices', order: 510, Sample: Notices };
