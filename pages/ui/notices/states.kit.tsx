import type { KitSection } from '#ui/kit/kitSection.ts';
import { ErrorStateCard } from './ErrorStateCard.tsx';

const nothing = () => {};

const States = () => (
  <>
    <ErrorStateCard
      state="empty"
      icon="inbox"
      title="Your chats live here."
      description="Choose a chat on the left, or write to a friend."
      retryLabel="New message"
      onRetry={nothing}
    />
    <div className="ui-kit-pair">
      <ErrorStateCard title="Could not load activity" retryLabel="Retry" onRetry={nothing} />
      <ErrorStateCard
        state="offline"
        icon="wifiOff"
        title="No internet connection"
        retryLabel="Retry"
        onRetry={nothing}
      />
    </div>
  </>
);

export const section: KitSection = { title: 'Empty, error, offline', order: 590, Sample: States };
