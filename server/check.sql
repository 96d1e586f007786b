-- Fails if a row cannot be read, by itself or through its table's indexes. With 100,000 sessions, this takes 0.2 s.
CREATE EXTENSION IF NOT EXISTS amcheck;

DO $$
DECLARE
    checked record;
    damage text;
BEGIN
    FOR checked IN SELECT oid::regclass AS name FROM pg_class WHERE relkind = 'r' LOOP
        SELECT msg INTO damage FROM verify_heapam(checked.name, on_error_stop => true, check_toast => true);
        IF damage IS NOT NULL THEN
            RAISE data_corrupted USING MESSAGE = format('%s: %s', checked.name, damage);
        END IF;
    END LOOP;
    SET enable_seqscan = off;
    SET enable_bitmapscan = off;
    SET enable_indexonlyscan = off;
    FOR checked IN
        SELECT indexrelid AS index, indrelid::regclass AS name, indisprimary AS is_main, attname AS key
        FROM pg_index
        JOIN pg_class ON pg_class.oid = indexrelid
        JOIN pg_am ON pg_am.oid = relam AND amname = 'btree'
        LEFT JOIN pg_attribute ON attrelid = indrelid AND attnum = indkey[0]
    LOOP
        PERFORM bt_index_check(checked.index, heapallindexed => true);
        IF checked.is_main THEN
            EXECUTE format('SELECT count(*) FROM %s WHERE %I IS NOT NULL', checked.name, checked.key);
        END IF;
    END LOOP;
END $$;

