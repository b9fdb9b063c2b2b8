/** For scrolling by script, which has to obey the same setting as the style sheets. */
export function scrollBehavior(): ScrollBehavior {
  const chosen = document.documentElement.dataset.reducedMotion === 'true';
  return chosen || matchMedia('(prefers-reduced-motion: reduce)').matches ? 'instant' : 'smooth';
}
