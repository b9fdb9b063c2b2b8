/** For scrolling by script, which has to obey the same setting as the style sheets. `target` is where it leads. */
export function scrollBehavior(target?: Element): ScrollBehavior {
  // Where many rows come up on the way, the browser gives up a smooth movement.
  if (target && Math.abs(target.getBoundingClientRect().top) > 2 * innerHeight) return 'instant';
  const chosen = document.documentElement.dataset.reducedMotion === 'true';
  return chosen || matchMedia('(prefers-reduced-motion: reduce)').matches ? 'instant' : 'smooth';
}
