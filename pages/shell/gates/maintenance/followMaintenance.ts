import { maintenanceStatusService } from '#core/flags/maintenanceStatusService.ts';

const pause = { operational: 300_000, trouble: 30_000 };

/** In milliseconds: the application has asked while somebody signed in. */
const freshness = 10_000;

/** Asks how the service is, and more often while it isn't well. Answers the function that ends it. */
export function followMaintenance(): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isOver = false;
  async function look() {
    const known = maintenanceStatusService.getSnapshot();
    const isFresh = known.checkedAt !== null && Math.abs(Date.now() - Date.parse(known.checkedAt)) < freshness;
    const { status } = isFresh ? known : await maintenanceStatusService.refresh();
    if (!isOver) timer = setTimeout(look, status === 'operational' ? pause.operational : pause.trouble);
  }
  void look();
  return () => {
    isOver = true;
    clearTimeout(timer);
  };
}
