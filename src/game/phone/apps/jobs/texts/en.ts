/**
 * English texts of the job board, found by paths such as phone.jobs.full; callers fill the names
 * in braces.
 */
export default {
  phone: {
    jobs: {
      short_n: '{n} needed',
      slot_taken_chip: '{tier} taken',
      loading: 'Loading jobs…',
      unlimited: 'No cap',
      employed_chip: 'Employed',
      full: 'Full',
      filter_open: 'Open',
      filter_all: 'All',
      filter_current: 'My job',
      empty: 'No jobs under this filter',
    },
  },
}
