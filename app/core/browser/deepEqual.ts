/** Tells whether two values of plain data are equal. A member that is undefined counts as absent. */
export function deepEqual(left: unknown, right: unknown): boolean {
  // `===` makes 0 equal to −0, and `Object.is` makes NaN equal to itself.
  if (left === right || Object.is(left, right)) return true;
  if (!isObject(left) || !isObject(right) || Array.isArray(left) !== Array.isArray(right)) {
    return false;
  }
  if (Array.isArray(left) && Array.isArray(right)) {
    return left.length === right.length && left.every((item, at) => deepEqual(item, right[at]));
  }
  const members = presentMembers(left);
  const others = presentMembers(right);
  return (
    members.size === others.size &&
    [...members].every(([name, value]) => others.has(name) && deepEqual(value, others.get(name)))
  );
}

const isObject = (value: unknown) => typeof value === 'object' && value !== null;

function presentMembers(value: object): Map<string, unknown> {
  return new Map(Object.entries(value).filter(([, member]) => member !== undefined));
}
