// Calls an asynchronous function for each item, with a limited number of calls at a time. Returns the results in the
// order of the items, which can come from any iterable.
module.exports = async function mapConcurrent(items, callback, concurrency = 8) {
  const iterator = items[Symbol.iterator](); // shared by all workers
  const results = [];
  let nextIndex = 0;
  const runWorker = async () => {
    for (let next; !(next = iterator.next()).done;) {
      const index = nextIndex++;
      results[index] = await callback(next.value, index);
    }
  };
  await Promise.all(Array.from({ length: concurrency }, runWorker));
  return results;
};
