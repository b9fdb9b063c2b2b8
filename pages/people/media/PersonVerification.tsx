import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import { useVerified } from './useVerified.ts';

/** For lists that are made outside a component: the badge of somebody whom the platform vouches for. */
export function PersonVerification({ userId }: { userId: string }) {
  const verified = useVerified(userId);
  return verified && <VerifiedBadge {...verified} size="xs" />;
}
