import { windowPlace } from '#core/loading/untoldFailures.ts';
import { UntoldFailures } from '#ui/notices/UntoldFailures.tsx';

const places = [windowPlace];

export const WindowFailures = () => <UntoldFailures className="shell-banner" places={places} />;
